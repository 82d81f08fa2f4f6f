/** What the development server hands on to the sandbox operator. */
export default Object.fromEntries(
  ['/ovix', '/restapi', '/face-rdc', '/control', '/mailbox', '/blinking', '/new-password'].map(
    (path) => [path, { target: process.env['SANDBOX'], ws: true }],
  ),
);
