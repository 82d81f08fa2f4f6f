import { operatorIsBack } from '../platform/base/requests/retry-pause';
import { renewLostPictures } from './lost-pictures';

it('asks again for a picture that was lost when the connection is back, and then no more', () => {
  renewLostPictures();
  const [lost, arrived] = [new Image(), new Image()];
  document.body.append(lost, arrived);
  lost.src = arrived.src = 'https://operator.example/flag.svg';
  const requests = [lost, arrived].map((picture) => vi.spyOn(picture, 'setAttribute'));
  lost.dispatchEvent(new Event('error'));
  expect([lost, arrived].map(({ className }) => className)).toEqual(['lost', '']);

  operatorIsBack.next();
  // Other tests on this page may have started the same watch, so the number of requests says nothing.
  expect(requests[0]).toHaveBeenCalledWith('src', lost.src);

  requests[0].mockClear();
  operatorIsBack.next();
  for (const request of requests) expect(request).not.toHaveBeenCalled();

  lost.dispatchEvent(new Event('load'));
  expect(lost.className).toBe('');
});
