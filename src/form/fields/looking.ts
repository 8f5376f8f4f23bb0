import { geo } from '../../api/network/geo';

/**
 * Shows on a button that the phone is looking for its position, which takes half a minute in a cellar.
 * Returns the function that ends it. In a company that wants no positions nothing looks.
 */
export function showLooking(button: HTMLElement): () => void {
  if (!geo.isSwitchedOff()) button.ariaBusy = 'true';
  return () => {
    button.ariaBusy = null;
  };
}
