/** The rule of an icon in `app/styles/icons.css`, with its picture, which is 24 units wide and high. */
const rule = /([^{}]*)\{--icon:\s*url\("data:image\/svg\+xml,([^"]*)"\)/g;
/** The style that shows it, as Angular writes it. */
const mask = 'mask:var(--icon) center / contain no-repeat';
const size = 24;
/** A sheet has as many rows as columns. */
const columns = 6;

/**
 * Icons that are seen together are on the same sheet: first those of all first screens, then those that only the
 * desktop or a casino lobby has. An icon that is missing here only costs its screen one more sheet.
 */
const neighbours =
  `icon-menu icon-home icon-search icon-plus icon-arrow-up icon-arrow-down icon-arrow-left icon-arrow-right
  icon-offer icon-live icon-top-matches icon-bonus icon-favorite icon-statistic icon-ticket icon-clock
  sport-S sport-T sport-B sport-V sport-H sport-HB sport-TT sport-BB sport-SN sport-DA sport-BV sport-SF
  sport-F1 sport-CS sport-LL sport-ES sport-CH sport-GO sport-VS sport-BS
  icon-close icon-league icon-pin-gray icon-list icon-trash icon-gift icon-arrow-long-left
  icon-arrow-long-right icon-casino-top icon-casino-jackpot icon-casino-tournament icon-casino-new
  icon-egt1 icon-egt2 icon-egt3 icon-egt4`.split(/\s+/);

/**
 * Puts the pictures of the icons on sheets, of which each icon shows its part. The browser sets up a document
 * for every picture, and a first screen has thirty icons. One sheet for all would be no better: for each icon
 * that it draws, the browser goes through the whole sheet.
 *
 * `--icon` then holds only the place on the sheet. With the picture in it, the browser would read 16 KB of text
 * anew for every icon of a page, each time it gets its styles.
 */
export function joinIcons(styles: string): string {
  if (!styles.includes(mask)) throw new Error(`The styles do not have the icons' mask: ${mask}`);
  const rules = [...styles.matchAll(rule)].map(([, selector, svg]) => ({ selector, svg }));
  const first = neighbours.flatMap((name) =>
    rules.filter(({ selector }) => selector.split(',').includes(`.${name}`)),
  );
  const pictures = [...new Set([...first, ...rules].map(({ svg }) => svg))];

  const sheets: { icons: string; selectors: string[] }[] = [];
  const places = new Map<string, { selectors: string[]; position: string }>();
  for (const [index, svg] of pictures.entries()) {
    const sheet = (sheets[Math.floor(index / columns ** 2)] ??= { icons: '', selectors: [] });
    const column = index % columns;
    const row = Math.floor(index / columns) % columns;
    const place = `x='${column * size}' y='${row * size}' width='${size}' height='${size}'`;
    sheet.icons += svg.replace('%3Csvg', `%3Csvg ${place}`);
    const position = `${percent(column)} ${percent(row)}`;
    places.set(svg, { selectors: sheet.selectors, position });
  }
  const placed = styles.replace(rule, (_, selector: string, svg: string) => {
    const { selectors, position } = places.get(svg)!;
    selectors.push(...selector.split(',').map(ofIconElement));
    return `${selector}{--icon:${position}`;
  });
  return (
    placed.replace(mask, `mask:var(--icon) / ${columns * 100}% no-repeat`) +
    sheets
      .map(({ icons, selectors }) => `${selectors.join()}{mask-image:${toImage(icons)}}`)
      .join('')
  );
}

/**
 * `.selected > .icon-favorite` becomes `.selected > i.icon-favorite`: as in `icons.css`, only `<i>` elements are icons.
 * These rules have weight, unlike the mask there. So a style that removes the mask of an icon needs two classes.
 */
const ofIconElement = (selector: string): string => selector.replace(/[^\s>]+$/, 'i$&');

const percent = (place: number): string => `${+((place / (columns - 1)) * 100).toFixed(4)}%`;

function toImage(icons: string): string {
  const side = columns * size;
  return `url("data:image/svg+xml,%3Csvg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 ${side} ${side}'%3E${icons}%3C/svg%3E")`;
}
