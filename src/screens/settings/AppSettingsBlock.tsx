/*
 * Draws a card with a back button above whatever settings page it is given. The container picks
 * that page by the name of the active tab and passes the way back on.
 */
import ArrowBack from '@mui/icons-material/ArrowBack';
import Box from '@mui/material/Box';
import Card from '@mui/material/Card';
import IconButton from '@mui/material/IconButton';
import type { ReactElement, ReactNode } from 'react';
import { GeneralFields } from './GeneralFields';

interface AppSettingsBlockProps {
  /**
   * Without it the button is still drawn, but a press does nothing.
   */
  onBack?(): void;
  children?: ReactNode;
}

/** A settings page with a way back, where it stands beside its tabs. */
export const AppSettingsBlock = ({ onBack, children }: AppSettingsBlockProps): ReactElement => (
  <Box sx={{ p: { xs: '1rem', md: 0 } }}>
    <Card elevation={3} sx={{ width: '100%' }}>
      <IconButton aria-label="Back" onClick={onBack}>
        <ArrowBack />
      </IconButton>
      {children}
    </Card>
  </Box>
);

interface AppSettingsBlockContainerProps {
  activeTab?: string;
  onBack?(): void;
}

/**
 * A missing or unknown activeTab makes both conditions false, so the card holds just the back
 * button.
 */
export const AppSettingsBlockContainer = ({
  activeTab,
  onBack,
}: AppSettingsBlockContainerProps): ReactElement => (
  <AppSettingsBlock onBack={onBack}>
    {activeTab === 'general' && <GeneralFields />}
    {activeTab === 'photos' && 'Photos'}
  </AppSettingsBlock>
);
