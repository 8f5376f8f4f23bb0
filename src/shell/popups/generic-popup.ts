import { getTemplate } from '../../core/templates';
import { closePopup, openPopup, type Popup } from '../../page-kit';
import tGenericPopupSimple from './tGenericPopupSimple.hbs';

/** Shows a template under a bar with a way back. A popup of the same id makes room first. */
export function generatePopup(
  id: string,
  title: string | false,
  templateId: string,
  data?: unknown,
  fullscreen = true,
): Popup {
  closePopup(id);
  return openPopup(
    tGenericPopupSimple({
      id,
      title,
      html: getTemplate(templateId)(data),
      fullscreen: fullscreen ? 'tablet-fullscreen' : '',
    }),
  );
}
