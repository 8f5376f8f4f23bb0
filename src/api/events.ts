const QUIET_TIME = 500;

/** Members of `quillaven.events` and the names of the events that they raise on the document. */
const names = {
  OnFormSaved: 'form:saved',
  StartSync: 'form:startsync',
  OnFormSubmitStart: 'form:onSubmitStart',
  OnFormSubmitFinish: 'form:onSubmitFinish',
  OnFormSubmitCancel: 'form:onSubmitCancel',
  OnJobSynced: 'job:synced',
} as const;

type EventMember = keyof typeof names;
type Emitter = (payload?: Record<string, unknown>) => void;
type Registration = (listener: (event: CustomEvent) => void) => void;

/** A burst of calls raises one event, after 500 ms of quiet, with the last call's payload. */
function emitter(name: string): Emitter {
  let pending: ReturnType<typeof setTimeout> | undefined;
  return (payload = {}) => {
    clearTimeout(pending);
    pending = setTimeout(() => {
      document.dispatchEvent(new CustomEvent(name, { detail: payload }));
    }, QUIET_TIME);
  };
}

/** The same function registered twice runs twice, so it is wrapped anew each time. */
function registration(name: string): Registration {
  return (listener) => {
    document.addEventListener(name, (event) => listener(event as CustomEvent));
  };
}

const forEachEvent = <Made>(make: (name: string) => Made): Record<EventMember, Made> =>
  Object.fromEntries(Object.entries(names).map(([member, name]) => [member, make(name)])) as Record<
    EventMember,
    Made
  >;

/** What happens to the open form and to jobs, told to whoever listens. */
export const events = { ...forEachEvent(emitter), register: forEachEvent(registration) };
