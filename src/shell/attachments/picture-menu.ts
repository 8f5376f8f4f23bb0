import { choosePicture, takePicture, tellNoPicture } from '../../api/pictures';
import { openActionSheet } from '../../page-kit';

/** Lets people choose where a picture comes from, and hands it over when they have one. */
export function offerPictures(onPicture: (picture: File) => void): void {
  const from = (source: () => Promise<File>) => () => void source().then(onPicture, tellNoPicture);
  openActionSheet([
    { text: 'From Library', onTap: from(choosePicture) },
    { text: 'Take Photo', onTap: from(takePicture) },
    { text: 'Close Menu', danger: true },
  ]);
}
