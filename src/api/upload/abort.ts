/** The one switch for whatever is being sent: its fields are those of `quillaven.api.upload`. */
export const transfers = {
  /** Somebody wants to stop, and no transfer has ended for it yet. */
  aborted: false,
  /** Ends the transfer that began last. */
  uploadFileTransfer: null as AbortController | null,

  /** Stops the transfer that began last, else the next one. */
  abort(): void {
    transfers.aborted = true;
    transfers.uploadFileTransfer?.abort();
  },
};
