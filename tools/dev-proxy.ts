/**
 * The paths that the development server passes on to the sandbox operator. It keeps the `Host` that
 * the browser sent (no `changeOrigin`), because the sandbox's controls and mailbox answer only to
 * this machine's own names.
 */
export default Object.fromEntries(
  ['/ovix', '/control', '/mailbox', '/blinking', '/new-password'].map((path) => [
    path,
    { target: process.env['SANDBOX'], ws: true },
  ]),
);
