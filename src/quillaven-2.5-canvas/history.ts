import type { Editor } from 'tldraw';

declare module '@tldraw/editor' {
  interface Editor {
    /** Marks a place where undoing stops, and returns its name. */
    markHistory(name?: string): string;
  }
}

export function installMarkHistory(editor: Editor): void {
  editor.markHistory = (name) => editor.markHistoryStoppingPoint(name);
}
