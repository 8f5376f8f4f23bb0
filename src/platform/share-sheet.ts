/**
 * The phone's own choice of apps that take a link. A browser without one gets the link into its
 * clipboard. A test or a native container puts its own function in place.
 */
export const shareSheet = {
  /** Tells what has become of the link. */
  async open(address: string): Promise<'shared' | 'copied'> {
    try {
      if (navigator.share) {
        await navigator.share({ url: address });
        return 'shared';
      }
    } catch (error) {
      if ((error as Error).name === 'AbortError') return 'shared';
      // The reply with the link took so long that the browser forgot the tap.
    }
    await navigator.clipboard.writeText(address);
    return 'copied';
  },
};
