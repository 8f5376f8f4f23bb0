import { beginSleep, endSleep } from './steady-clock';

/**
 * Modules that run timers put a callback here under a name of their own and delete the name when
 * they no longer care.
 */
export const ResumeChain: Record<string, (state: 'pause' | 'resume') => void> = {};

/** Called when a phone call ends. */
export const EndCallChain: Record<string, () => void> = {};

export function quillavenPause(): void {
  beginSleep();
  callEach(ResumeChain, 'pause');
}

export function quillavenResume(): void {
  endSleep();
  callEach(ResumeChain, 'resume');
}

/** The phone's own screen lay over the page while it lasted. */
export function quillavenEndCall(): void {
  endSleep();
  callEach(EndCallChain);
}

/** One member's failure is reported and keeps nobody else from being called. */
function callEach<Given extends unknown[]>(
  chain: Record<string, (...given: Given) => void>,
  ...given: Given
): void {
  for (const member of Object.values(chain)) {
    try {
      member(...given);
    } catch (error) {
      reportError(error);
    }
  }
}
