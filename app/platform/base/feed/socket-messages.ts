export interface ClientVersion {
  key: 'mobileVersion' | 'desktopVersion' | 'kioskVersion' | 'androidVersion' | 'iosVersion';
  /** "" when the operator has set none for browsers. */
  value: string;
}

/** The first message of a connection, with which the client says who it is. */
export interface Greeting {
  /** "" for a visitor. */
  token: string;
  platform: string;
  version: ClientVersion;
}

/** Messages that the operator sends only to clients that ask for them. */
export type SocketTopic = 'live-odds' | 'jackpots';

/**
 * All that the client says. The first message is "hello". The operator answers a "ping" at once with "pong". He
 * gets "unfollow" only when his "welcome" has said that he knows it.
 */
export type ClientMessage =
  | ({ kind: 'hello' } & Greeting)
  | { kind: 'follow' | 'unfollow'; topic: SocketTopic }
  | { kind: 'ping' };

/** The answer to the greeting. */
export interface Welcome {
  /** The operator knows "unfollow". Without this field, what the client has asked for goes on until it disconnects. */
  canUnfollow?: boolean;
}

/** What all messages of the operator have, except "pong". */
export interface SocketMessage {
  kind: string;
  /** Number of the message, from 1 on each connection. A gap shows that a message was lost. */
  number: number;
}

/** A parameter of the configuration has another value. */
export interface ParameterMessage {
  /** The platform's number of the parameter. */
  key: number;
  /** Its name in `parameterValueMap`. Without it, the client changes nothing. */
  name?: string;
  value: unknown;
}
