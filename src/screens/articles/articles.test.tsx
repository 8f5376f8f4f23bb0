/*
 * Checks which links and buttons of an article survive, what is left of older markup, and the way
 * through the list, an article and a failed fetch. The first two tests draw single parts from data
 * made here; the last goes through the whole of `ArticlesIndex` with its routes and queries.
 */
import { PortableText } from '@portabletext/react';
import { MemoryRouter } from 'react-router';
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { freshDevice } from '../../testing/device';
import { showScreen } from '../../testing/show-screen';
import { ArticleBlockRenderers } from './ArticleBlockRenderers';
import { ArticlesIndex } from './ArticlesIndex';
import { articleQueries } from './content';
import { StyledLegacyContent } from './StyledLegacyContent';

/**
 * A block whose text is its own address, so the page shows what became of each. The mark `l` ties
 * the text to the link's definition.
 */
const linkTo = (href: string) => ({
  _type: 'block',
  _key: href,
  markDefs: [{ _key: 'l', _type: 'link', href }],
  children: [{ _type: 'span', text: href, marks: ['l'] }],
});

test('links lead out of the app or to another article, and nowhere else', async () => {
  const addresses = [
    'https://a.example/',
    'tel:+612',
    '/article/slow-app',
    'javascript:alert(1)',
    ' JavaScript:alert(1)',
    '//a.example',
    'data:text/html,x',
  ];
  const button = { _type: 'button', _key: 'b', url: 'javascript:alert(2)', text: 'Press' };
  showScreen(
    <MemoryRouter>
      <PortableText value={[...addresses.map(linkTo), button]} components={ArticleBlockRenderers} />
    </MemoryRouter>,
  );
  // `elements()` doesn't wait. Once the last address is visible, the links before it are there to
  // be read.
  await expect.element(page.getByText('data:text/html')).toBeVisible();
  const links = page.getByRole('link').elements() as HTMLAnchorElement[];
  // Seven addresses go in and three links come out. Only those that leave the app have a target.
  expect(links.map((link) => [link.getAttribute('href'), link.target])).toEqual([
    ['https://a.example/', '_system'],
    ['tel:+612', '_system'],
    ['/article/slow-app', ''],
  ]);
  expect(page.getByText('Press').elements()).toEqual([]);
});

test('markup of older articles keeps its text and pictures, and nothing that acts', async () => {
  const markup = `<p style="position:fixed" onclick="x()">Read <a href="javascript:x()">this</a>
    <a href="mailto:help@a.example">mail</a><img src="https://a.example/b.png" onerror="x()" width="9">
    <form><input></form><iframe src="https://a.example/"></iframe></p>`;
  showScreen(<StyledLegacyContent markup={markup} />);
  const text = page.getByText('Read');
  await expect.element(text).toBeVisible();
  const html = text.element().outerHTML;
  // The markup is searched as plain text: `script` also finds a `javascript:` address, and `width`
  // the attribute of the picture.
  expect(html).not.toMatch(/script|style|onclick|onerror|width|form|input|iframe/);
  expect(html).toContain('href="mailto:help@a.example"');
  expect(html).toContain('src="https://a.example/b.png"');
});

test('articles are read within the drawer; what cannot be had can be tried again', async () => {
  freshDevice();
  // By default React Query tries a failed fetch three more times with growing pauses, which would
  // hold back the alert.
  articleQueries.setDefaultOptions({ queries: { retry: false } });
  // Only the first fetch fails, so the button's new attempt can succeed.
  const line = vi.spyOn(window, 'fetch').mockRejectedValueOnce(new TypeError('Failed to fetch'));
  showScreen(<ArticlesIndex ArticleListProps={{ destination: 'app' }} />);
  const again = page.getByRole('button', { name: 'Try again' });
  await expect.element(again).toBeVisible();
  line.mockRestore();
  await again.click();
  await page.getByRole('link', { name: 'Photos that travel faster' }).click();
  await page.getByRole('link', { name: 'what to do when the app is slow' }).click();
  await expect.element(page.getByRole('heading', { name: 'When the app is slow' })).toBeVisible();
  await page.getByRole('link', { name: 'All updates' }).click();
  expect(page.getByText('New reports in the office').elements()).toEqual([]);
});
