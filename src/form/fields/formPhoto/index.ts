import { countText } from '../../page/counts';
import { fieldType } from '../field-type';

export const formPhoto = fieldType({
  type: 'formPhoto',
  helpers: {
    getPhotoCount: countText('img', 'No Photos Attached', '1 Photo Attached', 'Photos Attached'),
  },
});
