import type { PortableTextBlock } from '@portabletext/react';
import { QueryClient } from '@tanstack/react-query';
import { ARTICLE_PICTURES_ADDRESS, ARTICLES_ADDRESS } from '../../deployment';

const DATASET = 'production';
const DAY = 24 * 3600 * 1000;

interface ArticleEntry {
  _id: string;
  title: string;
  summary?: string;
  publishedAt?: string;
}

interface Article extends ArticleEntry {
  body?: PortableTextBlock[];
  /** Articles from before the present editor are markup. */
  legacyContent?: string;
}

/** What has been read stays at hand for a day. One for the whole page. */
export const articleQueries = new QueryClient({ defaultOptions: { queries: { gcTime: DAY } } });

/** Asks the content service in its query language; `$name` in the query stands for a parameter. */
async function ask<Result>(query: string, parameters: Record<string, unknown>): Promise<Result> {
  const fields = Object.entries(parameters).map(([name, value]) => [
    `$${name}`,
    JSON.stringify(value),
  ]);
  const search = new URLSearchParams([['query', query], ...fields]);
  const response = await fetch(`${ARTICLES_ADDRESS}data/query/${DATASET}?${search}`);
  if (!response.ok) throw new Error(`The articles can't be had: ${response.status}`);
  return (await response.json()).result;
}

/** The articles for one place, such as "app", the newest first. */
export const fetchArticles = (destination = ''): Promise<ArticleEntry[]> =>
  ask(
    `*[_type == "article" && ($destination == "" || $destination in destinations)]
      | order(publishedAt desc) { _id, title, summary, publishedAt }`,
    { destination },
  );

/** Nothing when there is no such article. */
export const fetchArticle = (id: string): Promise<Article | null> =>
  ask(
    `*[_type == "article" && _id == $id][0]
      { _id, title, summary, publishedAt, body, legacyContent }`,
    { id },
  );

/** A picture of the service, named "image-<its id>-<its size>-<its kind>". */
export interface ArticlePicture {
  asset?: { _ref?: string };
  alt?: string;
}

/** The picture scaled to a width and a height; nothing for one that isn't the service's. */
export function pictureAddress(
  { asset }: ArticlePicture,
  width: number,
  height: number,
): string | undefined {
  const [, id, size, kind] = /^image-(\w+)-(\d+x\d+)-(\w+)$/.exec(asset?._ref ?? '') ?? [];
  if (!id) return undefined;
  return `${ARTICLE_PICTURES_ADDRESS}${DATASET}/${id}-${size}.${kind}?w=${width}&h=${height}`;
}
