/*
 * Draws the links, pictures and buttons of an article for Portable Text. Each checks its address
 * first: without a usable one a link leaves its bare text, and a picture or a button leaves
 * nothing.
 */
import Button from '@mui/material/Button';
import type { PortableTextReactComponents } from '@portabletext/react';
import type { ReactElement, ReactNode } from 'react';
import { Link } from 'react-router';
import { READING_LINKS } from '../../core/clean-markup';
import { type ArticlePicture, pictureAddress } from './content';

interface LinkMarkProps {
  children?: ReactNode;
  value?: { href?: string };
}

/**
 * Finds a scheme or `//` at the start, even behind blanks and in capitals. ` JavaScript:alert(1)`
 * and `//a.example` match; `/article/slow-app` doesn't, so it stays a path within the app.
 */
const HAS_SCHEME = /^\s*(?:[a-z][a-z\d+.-]*:|\/\/)/i;

/** Leads out of the app or, by a path, to another article. Any other address is no link. */
function LinkMark({ children, value: { href = '' } = {} }: LinkMarkProps): ReactNode {
  if (READING_LINKS.test(href)) {
    return (
      <a href={href} className="external" target="_system" rel="noopener noreferrer">
        {children}
      </a>
    );
  }
  return href && !HAS_SCHEME.test(href) ? <Link to={href}>{children}</Link> : children;
}

const Picture = ({ value }: { value: ArticlePicture }): ReactElement | null => {
  const address = pictureAddress(value, 500, 200);
  // An empty `alt` tells screen readers to pass over a picture that has no description.
  return address ? <img src={address} alt={value.alt ?? ''} style={{ maxWidth: '100%' }} /> : null;
};

interface ButtonBlockProps {
  value: { url?: string; text?: string };
}

const ButtonBlock = ({ value: { url = '', text } }: ButtonBlockProps): ReactElement | null =>
  READING_LINKS.test(url) ? (
    <Button variant="contained" href={url} target="_blank" rel="noopener noreferrer">
      {text}
    </Button>
  ) : null;

/** What articles have beside the usual blocks, marks and lists. */
export const ArticleBlockRenderers: Partial<PortableTextReactComponents> = {
  marks: { link: LinkMark },
  types: { image: Picture, button: ButtonBlock },
};
