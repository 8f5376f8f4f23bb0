import { EndCallChain } from '../../core/life-cycle-chains';
import { unixTime } from '../../core/unix-time';

/** The phone call of which a note is written: how long it takes. */
export const phoneCall = {
  /** Ticks each second while the call lasts. */
  intervalTimer: undefined as ReturnType<typeof setInterval> | undefined,
  /** When the call began. */
  timerPauseTime: 0,
  /** In whole seconds. */
  callDuration: 0,

  timerAddDuration(): void {
    phoneCall.callDuration += 1;
    showDuration();
  },

  /**
   * The call has ended. Behind the phone's own screen not every second was counted; those that were
   * count, also when the phone has set its clock back.
   */
  timerPauseResume(): void {
    const { callDuration, timerPauseTime } = phoneCall;
    phoneCall.callDuration = Math.max(callDuration, unixTime() - timerPauseTime);
    leaveCall();
    showDuration();
  },
};

export function followCall(): void {
  stopCounting();
  phoneCall.timerPauseTime = unixTime();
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
