import { ResumeChain } from '../../../core/life-cycle-chains';
import { find, on, openPopup, type Popup } from '../../../page-kit';
import { bringMapBack, openMapProgram, takeMapAlong } from '../map/job-map';
import { visit } from '../visit';
import { keepClock } from './kept-clock';
import { offerLateNotice } from './late-notice';
import { onStep, takeStep } from './steps';
import { calculate, runningSince } from './time-entries';
import './job-timer.css';
import tJobTimer from './tJobTimer.hbs';

const isInTimer = (): boolean => visit.activity !== 'nothing' && visit.activity !== 'work';

/** Opens the timer, turns it to what the worker does now, or closes it. */
export function showTimer(): void {
  if (isInTimer()) drawTimer();
  else closeTimer();
}

function drawTimer(): void {
  const { element } = visit.startOnRouteModal ?? openTimer();
  element.dataset.view = visit.inPause ? 'break' : 'drive';
  const title = visit.inPause ? 'Break time' : 'On Route';
  find(element, '.title').textContent = title;
  element.ariaLabel = title;
  updateDriveTimer();
}

function openTimer(): Popup {
  const popup = openPopup(tJobTimer(visit.job));
  const { element } = popup;
  visit.startOnRouteModal = popup;
  visit.startOnRouteTimer = setInterval(onRouteInterval, 1000);
  ResumeChain.jobedit_timer = timerPauseResume;
  on(element, 'click', '.job-timer-pause', onRoutePause);
  on(element, 'click', '.job-timer-late', offerLateNotice);
  on(element, 'click', '.job-timer-cancel', onRouteCancel);
  on(element, 'click', '.jobedit-arrived', arrived);
  on(element, 'click', '.job-timer-resume', resume);
  on(element, 'click', '.job-directions', openMapProgram);
  if (visit.activity !== 'workBreak') takeMapAlong(find(element, '.job-timer-map'));
  return popup;
}

/** Also when the job's page goes: then the drive goes on when the job is next opened. */
export function closeTimer(): void {
  if (!visit.startOnRouteModal) return;
  stopOnRoute();
  delete ResumeChain.jobedit_timer;
  bringMapBack();
  visit.startOnRouteModal.close();
  visit.startOnRouteModal = null;
}

export function stopOnRoute(): void {
  clearInterval(visit.startOnRouteTimer);
}

export const onRouteInterval = (): void => updateDriveTimer();

/** Phones end apps that wait in the background, and those that sleep don't count. */
export function timerPauseResume(state: 'pause' | 'resume'): void {
  if (state === 'pause') keepClock();
  else updateDriveTimer();
}

/** Shows the time of the drive, or that of the break and of all breaks. */
export function updateDriveTimer(): void {
  const name = visit.inPause ? 'pause' : 'drive';
  visit.travelTime = calculate(name);
  showFigure(name, visit.travelTime);
  showFigure('duration', runningSince());
}

function showFigure(name: string, seconds: number): void {
  const figure = visit.startOnRouteModal?.element.querySelector(`[data-figure="${name}"]`);
  if (!figure) return;
  const twoDigits = (part: number): string => String(Math.floor(part)).padStart(2, '0');
  find(figure, 'b').textContent = `${twoDigits(seconds / 3600)}:${twoDigits((seconds / 60) % 60)}`;
  find(figure, 'span').textContent = `${twoDigits(seconds % 60)}s`;
}

/** Begins a break, of the drive or of the work. */
export function onRoutePause(): void {
  takeStep(visit.activity === 'work' ? 'pauseWork' : 'pauseDrive');
}

export function onRouteResume(): void {
  takeStep('resumeDrive', takeReason());
}

export function onPauseResume(): void {
  takeStep('resumeWork', takeReason().trim());
}

const resume = (): void => (visit.activity === 'workBreak' ? onPauseResume() : onRouteResume());

function takeReason(): string {
  const field = visit.startOnRouteModal?.element.querySelector('textarea');
  const reason = field?.value ?? '';
  if (field) field.value = '';
  return reason;
}

export function onRouteCancel(): void {
  takeStep('cancelDrive');
}

export function arrived(): void {
  takeStep('arrive');
}

/** What a back press does in the timer. */
export function leaveTimer(): void {
  if (visit.inPause) resume();
  else onRouteCancel();
}

onStep(showTimer);
