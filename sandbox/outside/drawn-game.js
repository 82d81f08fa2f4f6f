// Draws a virtual game into the page that has loaded this script, as some providers do. Two of them share it:
// the address names the element that each one looks for.
const { game } = document.currentScript.dataset;
const container = document.getElementById(new URL(address).searchParams.get('into'));
if (container) {
  const frame = document.createElement('iframe');
  frame.src = game;
  frame.title = 'Virtual game';
  frame.style.cssText = 'display: block; width: 100%; height: 100%; border: 0;';
  container.replaceChildren(frame);
}
record({ call: 'draw', into: container?.id ?? null });
