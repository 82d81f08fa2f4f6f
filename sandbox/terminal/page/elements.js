/** An element with its properties and children. Texts are never read as markup. */
export function element(tag, properties = {}, ...children) {
  const { label, ...rest } = properties;
  const made = Object.assign(document.createElement(tag), rest);
  if (label) made.setAttribute('aria-label', label);
  made.append(...children.flat());
  return made;
}

export const button = (className, action, ...children) =>
  element('button', { type: 'button', className, onclick: action }, ...children);

export const icon = (name) => {
  const made = element('i', { className: name });
  made.setAttribute('aria-hidden', 'true');
  return made;
};

export const find = (selector) => document.querySelector(selector);

const readingMs = 500;
/** What comes this soon after a press is its answer. */
const answerMs = 300;

/** Shows a message over the frame, in place of an earlier one. */
export function showDialog(...content) {
  const dialog = element('div', { className: 'terminal-dialog', role: 'dialog' }, ...content);
  dialog.classList.toggle('terminal-dialog--slip', content.length > 1);
  find('#dialog').replaceChildren(element('div', { className: 'terminal-backdrop' }, dialog));
  // The customer knows what he has opened himself. All else takes no press before he could read it.
  if (performance.now() - press.timeStamp < answerMs) coverPress();
  else {
    dialog.inert = true;
    setTimeout(() => (dialog.inert = false), readingMs);
  }
  return dialog;
}

export function closeDialog() {
  coverPress();
  find('#dialog').replaceChildren();
}

let press = { clientX: 0, clientY: 0, timeStamp: -Infinity };
addEventListener('pointerdown', (latest) => (press = latest), { capture: true });

/**
 * Call it when something goes that the customer has pressed. A second press at that place still means what was there:
 * it must not reach the frame of the client, where an odd may lie.
 */
export function coverPress() {
  const style = `left: ${press.clientX}px; top: ${press.clientY}px`;
  const cover = element('div', { className: 'terminal-cover', style });
  document.body.append(cover);
  setTimeout(() => cover.remove(), readingMs);
}
