import type { ReactElement } from 'react';
import { myNS } from '../namespace';
import { defaultSession, type SessionRecord } from '../records/shared-records';
import { useNSStore } from './stores/useNSStore';

/**
 * The states that a component must be able to show. They stand beside it, in `Page.preview.tsx`, and
 * are looked at in `/previews.html`.
 */
export interface Preview {
  /** Where it is listed: names separated by "/". */
  title: string;
  /** Up to the edges of the screen. */
  layout?: 'fullscreen';
  previews: Record<string, () => ReactElement>;
}

/** Signs somebody in, or nobody, for what is drawn next. Screens copy the shared record when they are shown. */
export function setPreviewSession(session: Partial<SessionRecord>): void {
  Object.assign(myNS.session, defaultSession(), session);
  useNSStore.getState().setSession({ ...myNS.session });
}
