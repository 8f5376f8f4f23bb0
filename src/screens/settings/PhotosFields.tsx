/*
 * Draws sliders for the quality, width and height of photos, which edit three values of one object
 * from useFieldValues.
 */
import PhotoSizeSelectLargeOutlined from '@mui/icons-material/PhotoSizeSelectLargeOutlined';
import type { ReactElement } from 'react';
import { SliderField } from './fields';
import { FieldLabel, SettingsColumn, SettingsHeading } from './layout';
import type { DevicePageProps } from './page-props';
import { useFieldValues } from './useFieldValues';

export function PhotosFields({ initialValue = {}, onSave }: DevicePageProps): ReactElement {
  const fields = useFieldValues(initialValue, { onSave });
  // Width and height move independently, but their scales match: both have 16 steps, of 160 and
  // 120, so equal positions give a 4:3 picture. Four steps up from the least are 640 + 4 × 160 =
  // 1280 and 480 + 4 × 120 = 960, the size that the text recommends. Quality reaches its
  // recommended 80 after 7 steps of 5 from 45. A new min or step should keep these values within
  // reach.
  return (
    <>
      <SettingsColumn>
        <SettingsHeading icon={<PhotoSizeSelectLargeOutlined />}>
          Quality & Resolution
        </SettingsHeading>
        <div>
          Adjust the quality and resolution of your photos. Higher values will result in slower
          uploads and syncs.
        </div>
        <FieldLabel>Photo Quality</FieldLabel>
        <div>We recommend 80 for most uses.</div>
        <SliderField label="Photo quality" name="quality" of={fields} min={45} max={100} step={5} />
        <FieldLabel>Photo Resolution</FieldLabel>
        <div>
          Adjust the default height and width of the photos. 1280x960 is optimal for most uses.
        </div>
        <FieldLabel>Width</FieldLabel>
        <SliderField label="Photo width" name="width" of={fields} min={640} max={3200} step={160} />
        <FieldLabel>Height</FieldLabel>
        <SliderField
          label="Photo height"
          name="height"
          of={fields}
          min={480}
          max={2400}
          step={120}
        />
      </SettingsColumn>
      {fields.ActionsBar}
    </>
  );
}
