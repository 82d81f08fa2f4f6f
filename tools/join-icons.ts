/** The picture of an icon in `app/styles/icons.css`, 24 units wide and high. */
const picture = /--icon:\s*url\("data:image\/svg\+xml,([^"]*)"\)/g;
/** The style that shows it, as Angular writes it. All browsers know the form for the older ones. */
const mask = 'mask:var(--icon) center / contain no-repeat';
const masks = `-webkit-${mask};${mask}`;
const size = 24;

/**
 * Puts the pictures of all icons into one, of which each icon shows its part. The browser sets up a document
 * for every picture, and a first screen has thirty icons: on a slow phone they would take a fifth of a second.
 */
export function joinIcons(styles: string): string {
  if (!styles.includes(masks)) throw new Error(`The styles do not have the icons' mask: ${masks}`);
  const pictures = [...new Set([...styles.matchAll(picture)].map(([, svg]) => svg))];
  const columns = Math.ceil(Math.sqrt(pictures.length));
  const placeOf = (svg: string) => {
    const index = pictures.indexOf(svg);
    return { column: index % columns, row: Math.floor(index / columns) };
  };

  const parts = pictures.map((svg) => {
    const { column, row } = placeOf(svg);
    const place = `x='${column * size}' y='${row * size}' width='${size}' height='${size}'`;
    return svg.replace('%3Csvg', `%3Csvg ${place}`);
  });
  const side = columns * size;
  const sheet = `%3Csvg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 ${side} ${side}'%3E${parts.join('')}%3C/svg%3E`;
  const percent = (index: number) => `${+((index / (columns - 1)) * 100).toFixed(4)}%`;
  const sheetStyle = {
    image: `url("data:image/svg+xml,${sheet}")`,
    position: 'var(--icon)',
    repeat: 'no-repeat',
    size: `${columns * 100}%`,
  };
  return styles
    .replace(picture, (_, svg: string) => {
      const { column, row } = placeOf(svg);
      return `--icon:${percent(column)} ${percent(row)}`;
    })
    .replace(masks, () =>
      Object.entries(sheetStyle)
        .map(([name, value]) => `-webkit-mask-${name}:${value}`)
        .join(';'),
    );
}
