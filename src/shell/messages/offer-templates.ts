import type { MessageTemplate } from '../../api/network/catalogue/crm';
import { crmCommands } from '../../api/network/catalogue/crm';

/** As the server numbers them. */
const kinds = { email: 0, sms: 1 };

declare global {
  interface Window {
    /** The company's prepared texts by id, as a composer last got them. */
    EMAIL_TEMPLATES?: Record<string, MessageTemplate>;
  }
}

/**
 * Fills a composer's choice with the company's prepared texts of one kind. Until they arrive, and
 * when there are none to be had, the choice can't be used and people write by hand.
 */
export async function offerTemplates(
  choice: HTMLSelectElement,
  kind: keyof typeof kinds,
  onPick: (template: MessageTemplate) => void,
): Promise<void> {
  choice.addEventListener('change', () => {
    const template = window.EMAIL_TEMPLATES?.[choice.value];
    if (template) onPick(template);
  });
  const reply = await crmCommands.getEmailTemplatesPromise().catch(() => undefined);
  if (!reply?.payload) return;

  window.EMAIL_TEMPLATES = reply.payload;
  const offered = Object.values(reply.payload).filter(({ type }) => Number(type) === kinds[kind]);
  choice.replaceChildren(
    new Option('Select', ''),
    ...offered.map(({ id, strippedTitle }) => new Option(strippedTitle, String(id))),
  );
  choice.disabled = false;
}
