import Box from '@mui/material/Box';
import type { ReactElement } from 'react';
import { cleanArticle } from '../../core/clean-markup';

const pictures = {
  '& img': { display: 'block', width: 'auto', height: 'auto', maxWidth: '100%', m: 0 },
};

/** An article that was written as markup. Its pictures keep their own size where there is room. */
export const StyledLegacyContent = ({ markup }: { markup: string }): ReactElement => (
  <Box sx={pictures} dangerouslySetInnerHTML={{ __html: cleanArticle(markup) }} />
);
