import { ignoreTapsOnMoved } from './hand-rest';

describe('after rows have changed by themselves', () => {
  afterEach(() => vi.useRealTimers());

  it.each([
    { name: 'a row in its old place', top: 10, detail: 1, later: 0, taps: 1 },
    { name: 'a row that has moved', top: 60, detail: 1, later: 0, taps: 0 },
    { name: 'a moved row, by key', top: 60, detail: 0, later: 0, taps: 1 },
    { name: 'a moved row, a moment later', top: 60, detail: 1, later: 1000, taps: 1 },
    { name: 'a row of the next page', top: 60, detail: 1, later: 0, path: '/next', taps: 1 },
  ])('a tap on $name counts $taps times', ({ top, detail, later, path = '', taps }) => {
    vi.useFakeTimers();
    document.body.innerHTML = '<article><button></button></article>';
    const row = document.querySelector('article')!;
    const button = document.querySelector('button')!;
    const place = vi.spyOn(row, 'getBoundingClientRect').mockReturnValue({ top: 10 } as DOMRect);
    const tapped = vi.fn();
    button.addEventListener('click', tapped);

    ignoreTapsOnMoved('article');
    place.mockReturnValue({ top } as DOMRect);
    history.pushState(null, '', path);
    vi.advanceTimersByTime(later);
    button.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true, detail }));
    expect(tapped).toHaveBeenCalledTimes(taps);
    vi.runAllTimers();
  });

  it('a tap counts on the results of a search that stands in place of these rows', () => {
    document.body.innerHTML = '<div hidden><article></article></div>';
    ignoreTapsOnMoved('article');

    const result = document.body.appendChild(document.createElement('article'));
    const tapped = vi.fn();
    result.addEventListener('click', tapped);
    result.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 1 }));

    expect(tapped).toHaveBeenCalledOnce();
  });
});
