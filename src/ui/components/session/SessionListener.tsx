import { type ReactElement, useEffect, useRef, useState } from 'react';
import useEnvironmentFlag from '../../adapters/hooks/useEnvironmentFlag';
import type { Fields } from '../../host-page';
import { PermissionsProvider, PermissionsStore } from '../providers/PermissionsProvider';
import { FairUsePolicy } from './FairUsePolicy';
import { forgetPause, isPaused, keepPaused } from './pause';
import { SessionPausedOverlay } from './SessionPausedOverlay';
import { watchDevices } from './watch-devices';

export interface SessionListenerProps {
  /** The worker's own channel of the real-time service. */
  pusherChannel: string;
  pusherKey: string;
  pusherCluster: string;
  /** Where a deployment runs the real-time service itself. */
  pusherAddress?: string;
  /** The company server, which lets a device into the channel when it gets the `requestParams`. */
  domain?: string;
  requestParams?: Record<string, string>;
  listenForWindowFocus?: boolean;
}

const FLAGS = ['MULTI_SESSION_PREVENTION', 'MULTI_SESSION_PREVENTION_DEBOUNCE'] as const;

/** Seconds. */
const USUAL_INTERVAL = 120_000;

/** Pauses this device when the worker goes on with another one. */
export function SessionListener(props: SessionListenerProps): ReactElement | null {
  const { pusherChannel, pusherKey, pusherCluster } = props;
  const flags = useKnownFlags(pusherChannel);
  const isWanted = ['1', 1].includes(flags.MULTI_SESSION_PREVENTION as string | number);
  const [paused, setPaused] = useState(() => isPaused(pusherChannel));
  const goOn = useRef(() => {});
  const latest = useRef({ props, interval: USUAL_INTERVAL });
  latest.current = { props, interval: intervalOf(flags.MULTI_SESSION_PREVENTION_DEBOUNCE) };

  useEffect(() => {
    if (!isWanted) return;
    const showPause = (shown: boolean): void => {
      if (shown) keepPaused(pusherChannel);
      else forgetPause();
      setPaused(shown);
    };
    const watch = watchDevices(latest, showPause);
    goOn.current = watch.goOn;
    return watch.end;
  }, [isWanted, pusherChannel, pusherKey, pusherCluster]);

  useEffect(() => PermissionsStore.getState().reset, []);

  // A frame is paused by the page around it.
  if (!isWanted || !paused || window.parent !== window) return null;
  const why = (
    <PermissionsProvider cache={false}>
      <FairUsePolicy />
    </PermissionsProvider>
  );
  return <SessionPausedOverlay whyContent={why} onContinue={() => goOn.current()} />;
}

/**
 * Phones wake up without a line, and busy servers answer with an error: only an answer that has the
 * flag takes the place of the one before. A pause that was kept is as good as one.
 */
function useKnownFlags(channel: string): Fields {
  const { data } = useEnvironmentFlag(FLAGS);
  const known = useRef<Fields>(undefined);
  known.current ??= isPaused(channel) ? { [FLAGS[0]]: 1 } : {};
  if (data && FLAGS[0] in data) known.current = data;
  return known.current;
}

/** The number 0 changes nothing, the text "0" does. */
function intervalOf(flag: unknown): number {
  const seconds = flag ? Number.parseInt(String(flag), 10) : Number.NaN;
  return Number.isNaN(seconds) ? USUAL_INTERVAL : seconds;
}
