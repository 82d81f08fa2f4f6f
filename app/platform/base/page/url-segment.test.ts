import { UrlHelperService } from './url-helper.service';
import { toUrlSegment } from './url-segment';

describe('toUrlSegment', () => {
  it.each([
    ['Košarka', 'kosarka'],
    ['  Borac (Čačak) / FK 1. maj ', 'borac-cacak-fk-1-maj'],
    ['Đorđe Łukasz', 'djordje-lukasz'],
    ['Партизан', 'партизан'],
    ['?!', '-'],
    ['', '-'],
  ])('turns "%s" into "%s", which stays as it is', (text, segment) => {
    expect(toUrlSegment(text)).toBe(segment);
    expect(toUrlSegment(segment)).toBe(segment);
  });
});

describe('removeURLParameter', () => {
  it.each([
    ['/sr?affiliate=A1&b=%20x+y#top', '/sr?b=%20x+y#top'],
    ['/sr?affiliate=A1', '/sr'],
    ['/sr?xaffiliate=1&affiliate&c=affiliate=2', '/sr?xaffiliate=1&c=affiliate=2'],
    ['/sr#?affiliate=1', '/sr#?affiliate=1'],
  ])('leaves of %s only %s', (address, rest) => {
    expect(new UrlHelperService().removeURLParameter(address, 'affiliate')).toBe(rest);
  });
});
