import ArrowBack from '@mui/icons-material/ArrowBack';
import ArrowForward from '@mui/icons-material/ArrowForward';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import Paper from '@mui/material/Paper';
import { type ReactElement, useRef, useState } from 'react';
import type { SignInDetails } from '../../ui/adapters/types';
import { FixedFooterIconsOnly } from '../components/FixedFooterIconsOnly';
import { foot } from '../components/foot';
import { TwoUpLayout } from '../components/TwoUpLayout';

interface LoginPageProps {
  loginForm: ReactElement;
  /** The other ways to sign in. */
  ssoForm: ReactElement;
  initialValue: SignInDetails;
}

/**
 * The form hangs from the top, so that a message below it moves nothing above. Under it there is room
 * for what the offline switch says.
 */
const pane = {
  width: '100%',
  maxWidth: 400,
  mx: 'auto',
  px: 3,
  pt: { xs: 'max(8px, 20dvh - 112px)', sm: 3 },
  pb: 'calc(1.25rem + 16px)',
};

/** On a phone the form lies on the page itself; a wider screen raises a card from it. */
const ground = {
  display: 'flex',
  height: '100%',
  overflowY: 'auto',
  // What scrolls into view isn't to end behind the bar at the foot.
  scrollPaddingBottom: '7rem',
  bgcolor: 'background.default',
};

/** Below the form on a wide screen, and where a keyboard or large text leaves no room for both. */
const footer = {
  ...foot,
  position: { xs: 'sticky', sm: 'static' },
  // On a screen lower than 30rem it would cover the form: there it sticks far below the edge, so never.
  bottom: 'min(0px, (100dvh - 30rem) * 100)',
  '.has-keyboard &': { position: 'static' },
  display: 'flex',
  flexWrap: 'wrap',
  alignItems: 'center',
  mt: 'auto',
};

/** On a phone its text begins where the fields do. They stand in the middle, in a pane of at most 400px. */
const otherPane = {
  display: { md: 'none' },
  flex: 'none',
  maxWidth: '100%',
  ml: { xs: 'calc(8px + max(0px, (100% - 384px) / 2))', sm: 0 },
  textAlign: 'start',
};

export function LoginPage({ loginForm, ssoForm, initialValue }: LoginPageProps): ReactElement {
  const { ssoLogin, signOnType } = initialValue;
  const [rightActive, setRightActive] = useState(ssoLogin && signOnType !== '');
  const screen = useRef<HTMLElement>(null);
  const switchPane = (): void => {
    setRightActive(!rightActive);
    screen.current?.scrollTo({ top: 0 });
  };
  const card = {
    display: 'flex',
    flexDirection: 'column',
    width: '100%',
    maxWidth: { sm: 448, md: 880 },
    // As high as what it holds: the bar at its foot stays in sight, and covers nothing at the end.
    height: 'max-content',
    minHeight: { xs: '100%', sm: 'auto' },
    m: { sm: 'max(16px, 18dvh - 96px) auto auto' },
    bgcolor: { xs: 'transparent', sm: 'background.paper' },
    boxShadow: { sm: 'var(--shadow)' },
  };
  return (
    <Box component="main" ref={screen} sx={ground}>
      <Paper elevation={0} sx={card}>
        <TwoUpLayout
          left={<Box sx={pane}>{loginForm}</Box>}
          right={<Box sx={pane}>{ssoForm}</Box>}
          rightActive={rightActive}
          leftProps={{ sx: { flexBasis: { md: '50%' } } }}
        />
        <Box component="footer" sx={footer}>
          <Button
            startIcon={rightActive && <ArrowBack />}
            endIcon={!rightActive && <ArrowForward />}
            onClick={switchPane}
            sx={otherPane}
          >
            {rightActive ? 'Back to Email Login' : 'Other Sign In Methods'}
          </Button>
          <FixedFooterIconsOnly showUpdates showOffline />
        </Box>
      </Paper>
    </Box>
  );
}
