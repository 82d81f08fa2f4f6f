/** The version of this client. App stores and configuration write theirs in the same form. */
export { version as AppVersion } from '../../../../package.json';
