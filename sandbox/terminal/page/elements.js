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

/** Shows a message over the frame, in place of an earlier one. */
export function showDialog(...content) {
  const dialog = element('div', { className: 'terminal-dialog', role: 'dialog' }, ...content);
  dialog.classList.toggle('terminal-dialog--slip', content.length > 1);
  find('#dialog').replaceChildren(element('div', { className: 'terminal-backdrop' }, dialog));
  return dialog;
}

export const closeDialog = () => find('#dialog').replaceChildren();
