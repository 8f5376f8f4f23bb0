import { attribute } from '../../../shell/template-helpers';
import { fieldType } from '../field-type';

export const formCanvas = fieldType({
  type: 'formCanvas',
  helpers: { formCanvas_display },
});

/** The pages of a sketch, one box each. */
export function formCanvas_display({ images }: { images?: string[] }): string {
  return (images ?? [])
    .map(
      (address) =>
        `<div class="formCanvas-img-display"><img ${attribute('src', address)} alt=""></div>`,
    )
    .join('');
}
