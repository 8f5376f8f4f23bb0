/*
 * Shows the same three rows twice, first as plain buttons and then as links. React Router's `Link`
 * fails outside a router, so the second preview wraps the list in one.
 */
import ChevronRight from '@mui/icons-material/ChevronRight';
import HelpOutlineOutlined from '@mui/icons-material/HelpOutlineOutlined';
import OpenInNew from '@mui/icons-material/OpenInNew';
import SettingsOutlined from '@mui/icons-material/SettingsOutlined';
import WorkOutline from '@mui/icons-material/WorkOutlineOutlined';
import type { ReactElement } from 'react';
import { BrowserRouter, Route, Routes } from 'react-router';
import type { Preview } from '../preview';
import { NavList, NavListItem } from './NavList';

/**
 * A title is also the row's key and, in lower case, its route, so it must be unique: "Jobs" leads
 * to `/jobs`.
 */
const rows = [
  { title: 'Settings', leftIcon: <SettingsOutlined />, rightIcon: <ChevronRight /> },
  { title: 'Jobs', leftIcon: <WorkOutline />, rightIcon: <ChevronRight /> },
  { title: 'Support', leftIcon: <HelpOutlineOutlined />, rightIcon: <OpenInNew /> },
];

/**
 * An undefined `to` makes `NavListItem` leave out the link, so no router is needed.
 */
const list = (hasLinks = false): ReactElement => (
  <NavList
    ariaLabel="Settings navigation"
    items={rows.map((row) => (
      <NavListItem
        key={row.title}
        {...row}
        to={hasLinks ? `/${row.title.toLowerCase()}` : undefined}
      />
    ))}
  />
);

export default {
  title: 'UI/Nav List',
  previews: {
    Default: () => list(),
    // The `*` route matches any path, so the list stays in sight after a link has changed the
    // address.
    WithRouter: () => (
      <BrowserRouter>
        <Routes>
          <Route path="*" element={list(true)} />
        </Routes>
      </BrowserRouter>
    ),
  },
} satisfies Preview;
