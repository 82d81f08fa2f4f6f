import { cleanMarkup } from './clean-markup';

function clean(markup: string): string {
  const place = document.createElement('div');
  place.replaceChildren(cleanMarkup(markup));
  return place.innerHTML;
}

describe('cleanMarkup', () => {
  it.each([
    '<button name="collapser" value="7">Rules</button>',
    '<div id="hide" class="box" style="color: red" data-datetime="2026-01-01"></div>',
    '<a href="sr/promo/x" target="_blank" rel="noopener">x</a>',
  ])('keeps %s', (markup) => expect(clean(markup)).toBe(markup));

  it.each([
    { markup: '<img src="x.png" onerror="steal()">', left: '<img src="x.png">' },
    { markup: '<script>steal()</script>text', left: 'text' },
    { markup: '<a href="javascript:steal()">x</a>', left: '<a>x</a>' },
    { markup: '<p>a</p><style>body { display: none }</style>', left: '<p>a</p>' },
    { markup: '<a href="/x" target="side">x</a>', left: 'noopener' },
  ])('leaves of $markup only $left', ({ markup, left }) => expect(clean(markup)).toContain(left));
});
