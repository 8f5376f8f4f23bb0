/*
 * Answers from the sample data with an image, with one article by its id, or with a list by
 * destination, newest first.
 */
import { json, text } from './http.ts';
import { articles } from './sample/articles.ts';
import { sampleFile } from './sample/files.ts';

/** In place of a content service: the app's two questions are told apart by their parameters. */
export function answerArticles(path: string, { searchParams }: URL): Response {
  if (path.startsWith('images/')) return sampleFile('tap-before.jpg') ?? text('', 404);
  // Values arrive as JSON under a name with a leading $, so text comes in quotes; an absent
  // parameter reads as null.
  const parameter = (name: string): unknown => JSON.parse(searchParams.get(`$${name}`) ?? 'null');
  const id = parameter('id');
  if (id !== null) return json({ result: articles.find(({ _id }) => _id === id) ?? null });
  const destination = String(parameter('destination') ?? '');
  const listed = articles
    .filter(({ destinations }) => destination === '' || destinations.includes(destination))
    .sort((one, other) => other.publishedAt.localeCompare(one.publishedAt));
  return json({ result: listed });
}
