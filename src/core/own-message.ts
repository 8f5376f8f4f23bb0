/** Whether the page itself sent a window message. Frames and other windows may send whatever they like. */
export const isOwnMessage = ({ source, origin }: MessageEvent): boolean =>
  source === window && origin === location.origin;
