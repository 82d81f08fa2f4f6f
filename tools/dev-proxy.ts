/**
 * What the development server hands on to the sandbox operator, with the `Host` that the browser named:
 * controls and mailbox answer this machine's own names only. So no `changeOrigin`.
 */
export default Object.fromEntries(
  ['/ovix', '/restapi', '/face-rdc', '/control', '/mailbox', '/blinking', '/new-password'].map(
    (path) => [path, { target: process.env['SANDBOX'], ws: true }],
  ),
);
