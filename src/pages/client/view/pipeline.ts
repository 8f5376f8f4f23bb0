/*
 * Shows the client's leads by pointing the shared lead list at this client and starting it.
 */
import { pageObject } from '../../../page-kit';
import '../../leads/leads.css';
import { card, cardPage } from './card';
import tClientPipeline from './tClientPipeline.hbs';

/** The client's leads. */
export function drawPipeline(pane: HTMLElement): () => Promise<void> {
  pane.innerHTML = tClientPipeline();
  return showLeads;
}

async function showLeads(): Promise<void> {
  const page = cardPage();
  const list = await pageObject('leadlistPage');
  if (!page || page.signal.aborted) return;
  // Set before `init`, so the list starts with this client.
  list.clientID = card.id;
  await list.init();
}
