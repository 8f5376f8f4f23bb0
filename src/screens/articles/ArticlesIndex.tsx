import { QueryClientProvider } from '@tanstack/react-query';
import type { ReactElement } from 'react';
import { MemoryRouter, Route, Routes } from 'react-router';
import { Spa } from '../../ui/components/spas/Spa';
import { ArticleList, type ArticleListProps, ArticlePage, NotFound } from './ArticlePages';
import { articleQueries } from './content';

interface ArticlesIndexProps {
  ArticleListProps?: ArticleListProps;
}

/** The articles about what is new. They have a frame and a router of their own, so any page can hold them. */
export const ArticlesIndex = ({ ArticleListProps = {} }: ArticlesIndexProps): ReactElement => (
  <Spa>
    <QueryClientProvider client={articleQueries}>
      <MemoryRouter>
        <Routes>
          <Route index element={<ArticleList {...ArticleListProps} />} />
          <Route path="article/:id" element={<ArticlePage />} />
          <Route path="*" element={<NotFound />} />
        </Routes>
      </MemoryRouter>
    </QueryClientProvider>
  </Spa>
);
