import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { Page } from '@playwright/test';

/**
 * Lets the hosts of frames answer the client as many do: the browser must not hand the answer to another site. It
 * obeys only a real server, not an answer that the test makes up.
 */
export async function closeHosts(page: Page): Promise<void> {
  const server = createServer((_request, response) => {
    response.setHeader('Cross-Origin-Resource-Policy', 'same-origin').end();
  });
  await new Promise<void>((resolve) => server.listen(0, resolve));
  server.unref();
  const url = `http://localhost:${(server.address() as AddressInfo).port}`;
  await page.route(/\/(robots\.txt|tracker\?)/, (route) =>
    route.continue(route.request().resourceType() === 'fetch' ? { url } : {}),
  );
}
