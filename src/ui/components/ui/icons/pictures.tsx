/*
 * Adapts Material icons to the props in DrawnIcon, so that HeroIcon can take them as its
 * componentName. The adapter turns title into titleAccess, which the icon draws as an SVG title,
 * and passes the rest on unchanged, including the class names and aria-hidden that HeroIcon sets.
 */
import type { SvgIconComponent } from '@mui/icons-material';
import ArrowCircleRight from '@mui/icons-material/ArrowCircleRightOutlined';
import Cancel from '@mui/icons-material/CancelOutlined';
import CheckCircle from '@mui/icons-material/CheckCircleOutlined';
import Check from '@mui/icons-material/CheckOutlined';
import Email from '@mui/icons-material/EmailOutlined';
import MoreHoriz from '@mui/icons-material/MoreHoriz';
import OpenInNew from '@mui/icons-material/OpenInNew';
import Phone from '@mui/icons-material/PhoneOutlined';
import Schedule from '@mui/icons-material/ScheduleOutlined';
import Support from '@mui/icons-material/SupportOutlined';
import Sync from '@mui/icons-material/SyncOutlined';
import Work from '@mui/icons-material/WorkOutlineOutlined';
import type { ComponentType } from 'react';
import type { DrawnIcon } from './HeroIcon';

/** With the title where a pointer finds it. */
const titled =
  (Icon: SvgIconComponent): ComponentType<DrawnIcon> =>
  ({ title, ...drawn }) => <Icon titleAccess={title} {...drawn} />;

/**
 * Wrapped once, when the module loads. Calling titled during a render would give React a new
 * component type each time, and it would mount the icon afresh.
 */
export const ArrowRightIcon = titled(ArrowCircleRight);
export const BriefcaseIcon = titled(Work);
export const CheckCircleIcon = titled(CheckCircle);
export const CheckIcon = titled(Check);
export const CircularArrowIcon = titled(Sync);
export const ClockIcon = titled(Schedule);
export const EnvelopeIcon = titled(Email);
export const LifeRingIcon = titled(Support);
export const OpenElsewhereIcon = titled(OpenInNew);
export const OtherIcon = titled(MoreHoriz);
export const PhoneIcon = titled(Phone);
export const XCircleIcon = titled(Cancel);
