import { EndCallChain } from '../../core/life-cycle-chains';
import { steadyTime } from '../../core/steady-clock';

/** The phone call of which a note is written: how long it takes. */
export const phoneCall = {
  /** Ticks each second while the call lasts. */
  intervalTimer: undefined as ReturnType<typeof setInterval> | undefined,
  /** When the call began. */
  timerPauseTime: 0,
  /** In whole seconds. */
  callDuration: 0,

  /** Behind the phone's own screen it may not come each second. */
  timerAddDuration(): void {
    phoneCall.callDuration = steadyTime() - phoneCall.timerPauseTime;
    showDuration();
  },

  /** The call has ended. */
  timerPauseResume(): void {
    phoneCall.timerAddDuration();
    leaveCall();
  },
};

export function followCall(): void {
  stopCounting();
  phoneCall.timerPauseTime = steadyTime();
  phoneCall.callDuration = 0;
  phoneCall.intervalTimer = setInterval(phoneCall.timerAddDuration, 1000);
  EndCallChain.note_call = phoneCall.timerPauseResume;
}

export function stopCounting(): void {
  clearInterval(phoneCall.intervalTimer);
  phoneCall.intervalTimer = undefined;
}

/** Whatever the call does from now on, its duration stays. */
export function leaveCall(): void {
  stopCounting();
  delete EndCallChain.note_call;
}

function showDuration(): void {
  const { callDuration } = phoneCall;
  const parts = [Math.floor(callDuration / 60), callDuration % 60];
  const label = document.getElementById('notePhonecall');
  if (label) label.textContent = parts.map((part) => String(part).padStart(2, '0')).join(':');
}
