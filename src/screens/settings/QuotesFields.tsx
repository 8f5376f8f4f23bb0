/*
 * Draws the company's quote settings, from the default title and summary to the expiry, numbering
 * and terms. The values pass through one object from useFieldValues: the fields take it together
 * with the name of their value, and its actions bar closes the page. The settings router supplies
 * store.settings.quotes and saves through store.updateQuotes, then returns to the index if the
 * worker is still on this page.
 */
import ArticleOutlined from '@mui/icons-material/ArticleOutlined';
import CalendarMonthOutlined from '@mui/icons-material/CalendarMonthOutlined';
import DescriptionOutlined from '@mui/icons-material/DescriptionOutlined';
import FormatListNumberedOutlined from '@mui/icons-material/FormatListNumberedOutlined';
import ReadMoreOutlined from '@mui/icons-material/ReadMoreOutlined';
import TitleOutlined from '@mui/icons-material/TitleOutlined';
import type { ReactElement } from 'react';
import { PeriodField, TextSetting } from './fields';
import { Divider, SettingsColumn, SettingsHeading, SideBySide } from './layout';
import type { CompanyPageProps } from './page-props';
import { useFieldValues } from './useFieldValues';

/**
 * No default stands in for a missing initialValue; it is left to useFieldValues what to make of
 * one.
 */
export function QuotesFields({ initialValue, onSave }: CompanyPageProps): ReactElement {
  const fields = useFieldValues(initialValue, { onSave });
  // Returning here skips the fields and the actions bar together. It can't move above the hook,
  // which must run at every drawing.
  if (fields.placeholder) return fields.placeholder;
  // The expiry is one field over two values, so for 30 days the 30 belongs to expiryNumber and the
  // unit to expiryPeriod. Days is named as the usual unit, which the invoice page doesn't do for
  // its payment terms. The field labelled Notes edits termsAndConditions, so search by name and
  // not by label.
  return (
    <>
      <SettingsColumn>
        <SettingsHeading icon={<TitleOutlined />}>Default Title</SettingsHeading>
        <div>
          You can add an optional default Title to your Quotes. You can adjust this Title on each
          individual Quote.
        </div>
        <TextSetting label="Default Title" name="defaultTitle" wide of={fields} />
        <Divider />
        <SettingsHeading icon={<DescriptionOutlined />}>Summary</SettingsHeading>
        <div>Default Summary to use when creating new Quotes</div>
        <TextSetting label="Default Summary" name="defaultSummary" rows={6} of={fields} />
        <Divider />
        <SettingsHeading icon={<CalendarMonthOutlined />}>Quote Expiry</SettingsHeading>
        <div>
          The default quotation expiry period determines how long a quotation remains valid.
        </div>
        <SideBySide>
          <PeriodField
            number="expiryNumber"
            unit="expiryPeriod"
            unitLabel="Time Period"
            usualUnit="Days"
            of={fields}
          />
        </SideBySide>
        <Divider />
        <SettingsHeading icon={<ReadMoreOutlined />}>Prefix</SettingsHeading>
        <div>
          The Quote Prefix refers to the information placed before the Quote Number. “QU” is the
          default prefix.
        </div>
        <TextSetting label="Prefix" name="prefix" of={fields} />
        <Divider />
        <SettingsHeading icon={<FormatListNumberedOutlined />}>
          Automatic Sequencing Number
        </SettingsHeading>
        <div>
          The Quote Number can be automatically increased sequentially for you. You can opt to start
          this sequence from a particular number.
        </div>
        <TextSetting label="Next Number" name="sequencingNumber" of={fields} />
        <Divider />
        <SettingsHeading icon={<ArticleOutlined />}>Quote Terms & Conditions</SettingsHeading>
        <div>
          Your default Quote terms and conditions. You can adjust the terms and conditions on each
          individual Quote.
        </div>
        <TextSetting label="Notes" name="termsAndConditions" rows={6} of={fields} />
      </SettingsColumn>
      {fields.ActionsBar}
    </>
  );
}
