/*
 * Draws the company's purchase settings: prefix, next number and default terms. The three text
 * fields share the object from useFieldValues, which also gives the actions bar and can give a
 * placeholder for the whole page. The settings router fills the page from store.settings.purchases
 * and saves it with store.updatePayments.
 */
import ArticleOutlined from '@mui/icons-material/ArticleOutlined';
import FormatListNumberedOutlined from '@mui/icons-material/FormatListNumberedOutlined';
import ReadMoreOutlined from '@mui/icons-material/ReadMoreOutlined';
import type { ReactElement } from 'react';
import { TextSetting } from './fields';
import { Divider, SettingsColumn, SettingsHeading } from './layout';
import type { CompanyPageProps } from './page-props';
import { useFieldValues } from './useFieldValues';

export function PurchasesFields({ initialValue, onSave }: CompanyPageProps): ReactElement {
  const fields = useFieldValues(initialValue, { onSave });
  // Has to stand after the hook and before the fields: with a placeholder, neither they nor the
  // actions bar are drawn.
  if (fields.placeholder) return fields.placeholder;
  // The names prefix and sequencingNumber also occur on the invoice and quote pages. They don't
  // mix, because each page hands its own initialValue to its own call of useFieldValues.
  return (
    <>
      <SettingsColumn>
        <SettingsHeading icon={<ReadMoreOutlined />}>Purchase Prefix</SettingsHeading>
        <div>
          The Purchase Prefix refers to the information placed before the Purchase Order. "PO" is
          the default prefix.
        </div>
        <TextSetting label="Prefix" name="prefix" of={fields} />
        <Divider />
        <SettingsHeading icon={<FormatListNumberedOutlined />}>
          Automatic Sequencing Number
        </SettingsHeading>
        <div>
          The Purchase Order Number can be automatically increased sequentially for you. You can opt
          to start this sequence from a particular number.
        </div>
        <TextSetting label="Next Number" name="sequencingNumber" of={fields} />
        <Divider />
        <SettingsHeading icon={<ArticleOutlined />}>Purchase Terms & Conditions</SettingsHeading>
        <div>
          Your default Purchase terms and conditions. You can adjust the terms and conditions on
          each individual Purchase.
        </div>
        <TextSetting label="Terms and conditions" name="termsAndConditions" rows={6} of={fields} />
      </SettingsColumn>
      {fields.ActionsBar}
    </>
  );
}
