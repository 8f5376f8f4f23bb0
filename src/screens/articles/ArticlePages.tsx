/*
 * Shows the list of articles and a single article, with the surrounding router leading from one to
 * the other. Both fetch through React Query, so what was read before can come from its cache.
 * While there is no data, `StandIn` shows a skeleton or an offer to try again.
 */
import ChevronRight from '@mui/icons-material/ChevronRight';
import Alert from '@mui/material/Alert';
import Button from '@mui/material/Button';
import Stack from '@mui/material/Stack';
import Typography from '@mui/material/Typography';
import { PortableText } from '@portabletext/react';
import { type UseQueryResult, useQuery } from '@tanstack/react-query';
import type { ReactElement } from 'react';
import { Link, useParams } from 'react-router';
import { date, dateFormat } from '../../core/dates';
import { useDialogTitle } from '../../ui/components/ui/useDialogTitle';
import { NavList, NavListItem } from '../components/NavList';
import { ArticleBlockRenderers } from './ArticleBlockRenderers';
import { ArticleSkeleton } from './ArticleSkeleton';
import { fetchArticle, fetchArticles } from './content';
import { StyledLegacyContent } from './StyledLegacyContent';

export interface ArticleListProps {
  /** Where the articles are read, such as "app"; without it all are listed. */
  destination?: string;
}

export function ArticleList({ destination }: ArticleListProps): ReactElement {
  const articles = useQuery({
    queryKey: ['articles', destination],
    queryFn: () => fetchArticles(destination),
  });
  // Data is checked before any error, so a list that is already there stays when fetching it again
  // fails.
  if (!articles.data) return <StandIn query={articles} />;
  if (articles.data.length === 0) return <p>There are no updates yet.</p>;
  return (
    <NavList
      ariaLabel="Updates"
      items={articles.data.map(({ _id, title }) => (
        <NavListItem key={_id} to={`article/${_id}`} title={title} rightIcon={<ChevronRight />} />
      ))}
    />
  );
}

/** Whatever row of the list it was opened from. */
const showTop = (article: HTMLElement | null): void =>
  article?.closest('[role="dialog"]')?.scrollTo(0, 0);

export function ArticlePage(): ReactElement {
  const { id = '' } = useParams();
  const article = useQuery({ queryKey: ['article', id], queryFn: () => fetchArticle(id) });
  // Hooks must run in the same order at every draw, so this stands before the early returns. The
  // title is undefined until the article arrives.
  const titleRef = useDialogTitle(article.data?.title);
  // Null is the answer that there is no such article; undefined means no answer yet. The next
  // check is true for both, so this one must come first.
  if (article.data === null) return <NotFound />;
  if (!article.data) return <StandIn query={article} />;
  const { title, publishedAt, body, legacyContent } = article.data;
  // Milliseconds become seconds. A missing date parses to NaN, and `NaN > 0` is false, so no date
  // is shown.
  const published = Date.parse(publishedAt ?? '') / 1000;
  // `showTop` is the same function at every draw, so React doesn't call it again on a redraw and
  // throw the reader back to the top.
  return (
    <article ref={showTop}>
      <ToList />
      <Typography ref={titleRef} variant="h1">
        {title}
      </Typography>
      {published > 0 && (
        <Typography color="textSecondary">{date(dateFormat(), published)}</Typography>
      )}
      {body && (
        <PortableText value={body} components={ArticleBlockRenderers} onMissingComponent={false} />
      )}
      {legacyContent && <StyledLegacyContent markup={legacyContent} />}
    </article>
  );
}

export const NotFound = (): ReactElement => (
  <Stack spacing={1} sx={{ alignItems: 'flex-start' }}>
    <ToList />
    <div>This article can't be found.</div>
  </Stack>
);

const ToList = (): ReactElement => (
  <Button component={Link} to="/" className="external">
    All updates
  </Button>
);

/** What people see as long as there is nothing to read. */
function StandIn({ query }: { query: UseQueryResult<unknown> }): ReactElement {
  // A query that waits for the network is pending too, but paused. It gets the alert, as a
  // skeleton would promise progress.
  if (query.isPending && !query.isPaused) return <ArticleSkeleton />;
  const again = (
    <Button color="inherit" onClick={() => query.refetch()}>
      Try again
    </Button>
  );
  return (
    <Alert severity="info" action={again}>
      The updates can't be reached now. Please check your connection.
    </Alert>
  );
}
