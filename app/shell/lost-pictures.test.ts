import { operatorIsBack } from '../platform/base/retry-pause';
import { renewLostPictures } from './lost-pictures';

it('asks once more for a picture that was lost, when the connection is back', () => {
  renewLostPictures();
  const [lost, arrived] = [new Image(), new Image()];
  document.body.append(lost, arrived);
  lost.src = arrived.src = 'https://operator.example/flag.svg';
  const requests = [lost, arrived].map((picture) => vi.spyOn(picture, 'setAttribute'));

  lost.dispatchEvent(new Event('error'));
  operatorIsBack.next();
  operatorIsBack.next();

  expect(requests.map(({ mock }) => mock.calls.length)).toEqual([1, 0]);
  lost.remove();
  arrived.remove();
});
