/*
 * Shows a footer button with its picture given in either way, as an `icon` or as an inline `svg`.
 */
import SettingsOutlined from '@mui/icons-material/SettingsOutlined';
import type { Preview } from '../preview';
import { FooterIcon } from './FooterIcon';

/**
 * One upright arm through the centre at 12, 12; turned by 0, 60 and 120 degrees it gives six
 * points.
 */
const arm =
  'M11 2h2v20h-2zM8 4l1.4-1.4L12 5.2l2.6-2.6L16 4l-4 4zM8 20l1.4 1.4 2.6-2.6 2.6 2.6L16 20l-4-4z';

const snowflake = (
  <svg viewBox="0 0 24 24" aria-hidden="true">
    {[0, 60, 120].map((angle) => (
      <path key={angle} d={arm} transform={`rotate(${angle} 12 12)`} />
    ))}
  </svg>
);

export default {
  title: 'UI/Footer Icon',
  previews: {
    Default: () => <FooterIcon title="Settings" icon={<SettingsOutlined />} />,
    SVG: () => <FooterIcon title="Settings" svg={snowflake} />,
  },
} satisfies Preview;
