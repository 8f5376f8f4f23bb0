import Skeleton from '@mui/material/Skeleton';
import Stack from '@mui/material/Stack';
import type { ReactElement } from 'react';

/** In place of an article that is on its way. */
export const ArticleSkeleton = (): ReactElement => (
  <Stack role="status" aria-label="Loading" spacing={1}>
    <Skeleton variant="rounded" width={240} height={32} sx={{ maxWidth: '100%' }} />
    <Skeleton variant="rounded" width={120} height={16} />
    <Skeleton variant="rounded" height={160} />
    <Skeleton variant="rounded" height={96} />
  </Stack>
);
