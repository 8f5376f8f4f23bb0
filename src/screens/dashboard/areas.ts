/*
 * Describes the parts of the app as plain data, from which `menuTiles` makes the main menu. An
 * area is shown when the company flag is granted and at least one destination is allowed to the
 * worker. Its badge is a key into the counts, not a count itself. What needs the server is
 * disabled off line and moves behind the rest.
 */
import AccessTime from '@mui/icons-material/AccessTimeOutlined';
import AccountCircle from '@mui/icons-material/AccountCircleOutlined';
import AutoGraph from '@mui/icons-material/AutoGraphOutlined';
import Calculate from '@mui/icons-material/CalculateOutlined';
import Description from '@mui/icons-material/DescriptionOutlined';
import Folder from '@mui/icons-material/FolderOutlined';
import QrCode from '@mui/icons-material/QrCode2Outlined';
import WorkOutline from '@mui/icons-material/WorkOutlineOutlined';
import type { Palette } from '@mui/material/styles';
import type { ComponentType } from 'react';
import { companyFlagBits as company, userFlagBits as user } from '../../records/shared-records';
import { accountsLists } from './accounts-lists';
import type { Destination } from './destination';

/** Counts that tiles show. */
export type Badges = Partial<Record<'jobs' | 'accounts' | 'sales', number>>;

/** The colours of the parts of the app, from `theme.tsx`. */
type AreaColour = `${Extract<keyof Palette, `module${string}`>}.main`;

/** A part of the app, with a tile on the main menu. */
export interface Area {
  /**
   * Also the React key of the tile, so it must be unique among the areas.
   */
  title: string;
  icon: ComponentType;
  /**
   * The type takes the palette keys that start with "module" and adds ".main", so a misspelt
   * colour doesn't compile.
   */
  iconColor: AreaColour;
  /**
   * When left out, `menuTiles` asks the store about 0 instead.
   */
  companyFlag?: number;
  badge?: keyof Badges;
  /** It works on what the server holds, so not off line. */
  needsServer?: boolean;
  /** The screen that a tap opens; several are offered in a list. */
  leadsTo: readonly Destination[];
}

/**
 * The order here is the order on the menu. With all areas granted, going off line gives Forms,
 * Jobs, Resources, CRM, then Assets, Accounts, Diary, Sales, because the sort is stable within
 * both groups. CRM and Sales share a company flag and differ in the user flag.
 */
export const areas: readonly Area[] = [
  {
    title: 'Forms',
    icon: Description,
    iconColor: 'moduleForms.main',
    companyFlag: company.FLAG_ACCESS_FORM,
    leadsTo: [{ screen: 'formsNLPage' }],
  },
  {
    title: 'Jobs',
    icon: WorkOutline,
    iconColor: 'moduleJobs.main',
    companyFlag: company.FLAG_ACCESS_JOB,
    badge: 'jobs',
    leadsTo: [{ screen: 'joblistPage' }],
  },
  {
    title: 'Assets',
    icon: QrCode,
    iconColor: 'moduleAssets.main',
    companyFlag: company.FLAG_ASSETS,
    needsServer: true,
    leadsTo: [{ screen: 'assetSchemaListPage' }],
  },
  {
    title: 'Resources',
    icon: Folder,
    iconColor: 'moduleResources.main',
    companyFlag: company.FLAG_ACCESS_RESOURCES,
    leadsTo: [{ screen: 'resourcelistPage', userFlag: user.PHONE_RESOURCES }],
  },
  {
    title: 'CRM',
    icon: AccountCircle,
    iconColor: 'moduleContacts.main',
    companyFlag: company.FLAG_ACCESS_CRM,
    leadsTo: [{ screen: 'clientlistPage', userFlag: user.PHONE_CONTACTS }],
  },
  {
    title: 'Accounts',
    icon: Calculate,
    iconColor: 'moduleAccounts.main',
    badge: 'accounts',
    needsServer: true,
    leadsTo: accountsLists,
  },
  {
    title: 'Diary',
    icon: AccessTime,
    iconColor: 'moduleDiary.main',
    companyFlag: company.FLAG_ACCESS_SCHEDULER,
    needsServer: true,
    leadsTo: [{ screen: 'calendarPage' }],
  },
  {
    title: 'Sales',
    icon: AutoGraph,
    iconColor: 'moduleSales.main',
    companyFlag: company.FLAG_ACCESS_CRM,
    badge: 'sales',
    needsServer: true,
    leadsTo: [{ screen: 'leadlistPage', userFlag: user.PHONE_LEADS }],
  },
];
