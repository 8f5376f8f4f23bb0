import { type ReactElement, useEffect, useRef, useState } from 'react';
import useEnvironmentFlag from '../../adapters/hooks/useEnvironmentFlag';
import { PermissionsProvider, PermissionsStore } from '../providers/PermissionsProvider';
import { FairUsePolicy } from './FairUsePolicy';
import { isPaused, keepPaused } from './pause';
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

const FLAGS = ['MULTI_SESSION_PREVENTION', 'MULTI_SESSION_PREVENTION_DEBOUNCE'];

/** Seconds. */
const USUAL_INTERVAL = 120_000;

/** Pauses this device when the worker goes on with another one. */
export function SessionListener(props: SessionListenerProps): ReactElement | null {
  const { pusherChannel, pusherKey, pusherCluster } = props;
  // A later question that gets no answer changes nothing: phones wake up without a line.
  const { data } = useEnvironmentFlag(FLAGS);
  const isWanted = ['1', 1].includes(data?.MULTI_SESSION_PREVENTION as string | number);
  const [paused, setPaused] = useState(isPaused);
  const goOn = useRef(() => {});
  const latest = useRef({ props, interval: USUAL_INTERVAL });
  latest.current = { props, interval: intervalOf(data?.MULTI_SESSION_PREVENTION_DEBOUNCE) };

  useEffect(() => {
    if (!isWanted) return;
    const showPause = (shown: boolean): void => {
      keepPaused(shown);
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

/** The number 0 changes nothing, the text "0" does. */
function intervalOf(flag: unknown): number {
  const seconds = flag ? Number.parseInt(String(flag), 10) : Number.NaN;
  return Number.isNaN(seconds) ? USUAL_INTERVAL : seconds;
}
