/** The fields that the company server has given a message. */
export type PushMessage = Readonly<Record<string, unknown>>;

/** Brings messages of the company server to the phone. */
export interface PushService {
  isPermitted(): Promise<boolean>;
  /** Asks the worker, where the phone has one permission for all kinds of notifications. */
  askPermission(): Promise<unknown>;
  /** Android's own permission to post notifications, which an app asks for while it runs. */
  mayPost(): Promise<boolean>;
  askToPost(): Promise<boolean>;
  /** The address of this device for the company server. */
  getToken(): Promise<string>;

  /** What the service calls. The app sets them, and there is one of each. */
  onMessage?: (message: PushMessage) => void;
  onToken?: (token: string) => void;
  onTokenFailure?: (error: unknown) => void;
}

/** A browser has no such service; a native container or a test puts its own in place. */
export const push: { service?: PushService } = {};
