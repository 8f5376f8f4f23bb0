/*
 * Shows the dashboard to a sample worker, with three workflows and counts for three of the tiles.
 */
import { type Preview, setPreviewSession } from '../preview';
import { DashboardIndex } from './DashboardIndex';

/**
 * The second title is long enough to show how a row copes with more than one line.
 */
const workflows = [
  { id: 1, title: 'Safety walks' },
  { id: 2, title: 'Vehicle checks of the whole fleet, with photos of every side and of the load' },
  { id: 3, title: 'Incidents' },
];

const session = {
  userID: 123,
  companyID: 456,
  user: { id: 1, name: 'Sam Porter' },
  flags: 1,
  crmFlags: 2564095,
  companyFlags: 1121783,
  userVars: { firstName: 'Sam' },
  companyVars: { companyName: 'Copperline Plumbing' },
};

export default {
  title: 'Pages/Dashboard',
  layout: 'fullscreen',
  previews: {
    Default() {
      // The tiles depend on the rights in the session, so it must be set before the dashboard
      // renders.
      setPreviewSession(session);
      return <DashboardIndex workflows={workflows} badges={{ jobs: 3, accounts: 21, sales: 18 }} />;
    },
  },
} satisfies Preview;
