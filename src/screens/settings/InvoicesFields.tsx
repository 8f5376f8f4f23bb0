/*
 * Draws the company's invoice settings as one column of fields with a bar of actions after it. The
 * fields are given the same object from useFieldValues and the name of the value they edit, while
 * onSave goes to that hook and not to a button here. In the settings router the values come from
 * store.settings.invoices and go back through store.updateInvoices, after which the worker is led
 * to the index.
 */
import ArticleOutlined from '@mui/icons-material/ArticleOutlined';
import CalendarMonthOutlined from '@mui/icons-material/CalendarMonthOutlined';
import FormatListNumberedOutlined from '@mui/icons-material/FormatListNumberedOutlined';
import LabelOutlined from '@mui/icons-material/LabelOutlined';
import ReadMoreOutlined from '@mui/icons-material/ReadMoreOutlined';
import ReceiptOutlined from '@mui/icons-material/ReceiptOutlined';
import TuneOutlined from '@mui/icons-material/TuneOutlined';
import type { ReactElement } from 'react';
import { ChoiceField, PeriodField, SwitchField, TextSetting } from './fields';
import { Divider, FieldLabel, SettingsColumn, SettingsHeading, SideBySide } from './layout';
import type { CompanyPageProps } from './page-props';
import { useFieldValues } from './useFieldValues';

/**
 * Unlike the device pages it has no default for initialValue, so whatever it is given reaches
 * useFieldValues as it is, undefined included. The names on the fields are keys of the invoice
 * settings, and they differ from the quotes' keys even for like things: the terms are "terms" here
 * and "termsAndConditions" there.
 */
export function InvoicesFields({ initialValue, onSave }: CompanyPageProps): ReactElement {
  const fields = useFieldValues(initialValue, { onSave });
  // A placeholder takes the place of the whole page, the actions bar included. The check has to
  // follow the hook call, since React needs the same hooks in the same order at every drawing.
  if (fields.placeholder) return fields.placeholder;
  // The two switches for conversion are separate values, so one, both or neither may be on.
  // Likewise, the default status is offered whether or not drafts are sent to Xero. The payment
  // terms are one field over two values: for a term of 14 days, the 14 belongs to
  // defaultPaymentTermsValue and the unit to defaultPaymentTermsPeriod, so a change to one name
  // must leave the pair together.
  return (
    <>
      <SettingsColumn>
        <SettingsHeading icon={<LabelOutlined />}>Invoice Status</SettingsHeading>
        <div>
          Invoices attached to future jobs will default to a Draft Status to prevent tax invoices
          for future Jobs being automatically issued as they are being created.
        </div>
        <div>
          Select one or more options below to trigger the conversion to a tax invoice. Note: It is
          also at this point that the invoice details will be pushed to your accounting software.
        </div>
        <FieldLabel>Convert Draft to Tax Invoice</FieldLabel>
        <SwitchField label="When Job is Created" name="convertOnCreate" of={fields} />
        <SwitchField label="When Job is Completed" name="convertOnComplete" of={fields} />
        <Divider />
        <SettingsHeading icon={<TuneOutlined />}>Xero Settings</SettingsHeading>
        <SwitchField label="Send draft Invoices to Xero" name="sendDraftToXero" of={fields} />
        <FieldLabel>Default Tax Invoice status when sending to Xero</FieldLabel>
        <ChoiceField
          label="Default Status"
          name="xeroDefaultStatus"
          of={fields}
          choices={['APPROVED', 'SUBMITTED', 'DRAFT']}
        />
        <Divider />
        <SettingsHeading icon={<ReceiptOutlined />}>Remittance Payment Details</SettingsHeading>
        <div>
          Your invoice can include a remittance payment details section. This is a section at the
          bottom of invoices that is designed for your customer to manually cut off, complete and
          send back with payment. Many businesses no longer require this section.
        </div>
        <SwitchField
          label="Include remittance advice on invoice"
          name="includeRemittanceAdvice"
          of={fields}
        />
        <Divider />
        <SettingsHeading icon={<CalendarMonthOutlined />}>Default Payment Terms</SettingsHeading>
        <div>Determines the default payment terms of when an invoice is expected to be paid.</div>
        <SideBySide>
          <PeriodField
            number="defaultPaymentTermsValue"
            unit="defaultPaymentTermsPeriod"
            unitLabel="Format"
            of={fields}
          />
        </SideBySide>
        <Divider />
        <SettingsHeading icon={<ReadMoreOutlined />}>Prefix</SettingsHeading>
        <div>
          The 'Invoice Prefix' is the information that precedes the 'Invoice Number'. The default
          prefix is 'INV'.
        </div>
        <TextSetting label="Prefix" name="prefix" of={fields} />
        <Divider />
        <SettingsHeading icon={<FormatListNumberedOutlined />}>
          Automatic Sequencing Number
        </SettingsHeading>
        <div>
          The Invoice Number can be automatically increased sequentially for you. You can opt to
          start this sequence from a particular number.
        </div>
        <TextSetting label="Next Number" name="sequencingNumber" of={fields} />
        <Divider />
        <SettingsHeading icon={<ArticleOutlined />}>Payment Terms & Conditions</SettingsHeading>
        <div>
          Add your bank account details or any other payment terms and conditions that you would
          like to appear on your invoice
        </div>
        <TextSetting label="Notes" name="terms" rows={6} of={fields} />
      </SettingsColumn>
      {fields.ActionsBar}
    </>
  );
}
