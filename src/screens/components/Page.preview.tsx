/*
 * Shows the frame of a screen around a short text: with its usual bars, with either bar left out,
 * and with a way back in the toolbar.
 */
import type { Preview } from '../preview';
import { Page } from './Page';

const text = (
  <p>
    The pump in the north hall runs again. Its seal was worn; a new one is fitted and tested under
    load.
  </p>
);

const goBack = (): void => alert("At this point, I would go back but I'm just a story.");

/**
 * The pages leave their own `fullScreen` unset, so they take their height from the container.
 */
export default {
  title: 'UI/Page',
  layout: 'fullscreen',
  previews: {
    Default: () => <Page ToolbarProps={{ title: 'Hello, World' }}>{text}</Page>,
    NoToolbar: () => <Page showToolbar={false}>{text}</Page>,
    BackToolbar: () => (
      <Page ToolbarProps={{ title: 'I can go back', showBack: true, onBack: goBack }}>{text}</Page>
    ),
    NoFooter: () => (
      <Page ToolbarProps={{ title: 'Hello, World' }} showFooter={false}>
        {text}
      </Page>
    ),
  },
} satisfies Preview;
