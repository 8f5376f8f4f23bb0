/**
 * Modules that run timers put a callback here under a name of their own and delete the name when
 * they no longer care.
 */
export const ResumeChain: Record<string, (state: 'pause' | 'resume') => void> = {};

/** Called when a phone call ends. */
export const EndCallChain: Record<string, () => void> = {};

export const quillavenPause = (): void => callEach(ResumeChain, 'pause');
export const quillavenResume = (): void => callEach(ResumeChain, 'resume');
export const quillavenEndCall = (): void => callEach(EndCallChain);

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
