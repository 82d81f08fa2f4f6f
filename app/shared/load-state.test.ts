import { HttpErrorResponse } from '@angular/common/http';
import { throwError } from 'rxjs';
import { GlobalConfig } from '../platform/base/configuration/global-config';
import { LoadState } from './load-state';

it.each([
  { name: 'a fault of the client', fault: new TypeError('x is undefined'), reports: 1 },
  { name: 'a bad line', fault: new HttpErrorResponse({ status: 0 }), reports: 0 },
])('a request that ends with $name is reported $reports times', async ({ fault, reports }) => {
  vi.spyOn(console, 'error').mockReturnValue();
  const send = vi.spyOn(globalThis, 'fetch').mockResolvedValue(new Response());
  GlobalConfig.properties.faultReportUrl = '/faults';
  const state = new LoadState();
  state.watch(throwError(() => fault)).subscribe();
  expect(state.hasFailed()).toBe(true);
  expect(send).toHaveBeenCalledTimes(reports);
});
