import { find } from '../../../page-kit';
import { editorForm, put } from '../editor';

/** Shows the fields of a delivery, or takes it back. */
export function btnDeliveryLocation(): void {
  const form = editorForm();
  const fields = find(form, '#job_delivery');
  fields.hidden = !fields.hidden;
  if (fields.hidden) put({ deliveryLocation: '' });
  find(form, '#job_delivery_button').textContent = fields.hidden
    ? 'Add Delivery Location'
    : 'Remove Delivery Location';
}
