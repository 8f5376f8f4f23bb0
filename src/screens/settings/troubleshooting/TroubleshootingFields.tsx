import { memo } from 'react';
import { Divider, SettingsColumn } from '../layout';
import { CleanFiles } from './CleanFiles';
import { ClearAndResync } from './ClearAndResync';
import { RebuildDatabase } from './RebuildDatabase';
import { SubmitLogs } from './SubmitLogs';

/** The tools that put a troubled device right. */
export const TroubleshootingFields = memo(() => (
  <SettingsColumn>
    <div>
      When the app isn't behaving as expected, the following steps can help resolve common issues as
      well as help our support team work out the ones which are less common.
    </div>
    <Divider />
    <div>Delete temporary files, caches and corrupt unsubmitted forms.</div>
    <CleanFiles />
    <Divider />
    <div>
      Delete all locally stored data and force the app to pull in data fresh from the cloud. All
      unsynchronised app data will be lost.
    </div>
    <ClearAndResync />
    <Divider />
    <div>Rebuild the app database.</div>
    <RebuildDatabase />
    <Divider />
    <div>Submit app logs to the support team for troubleshooting.</div>
    <SubmitLogs />
  </SettingsColumn>
));
