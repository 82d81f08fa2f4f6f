/* The terminal's keyboards. The client asks for them, and hears of every key. */
import { button, coverPress, element, find, icon } from './elements.js';
import { inMoney, say } from './texts.js';

const letters = ['qwertzuiopšđ', 'asdfghjklčćž', 'yxcvbnm-'];
const digits = ['1234567890', '.,/:', '-'];
const amounts = [100, 200, 500, 1000];

const key = (text, action) => button('', action, text);
const backspace = (action) =>
  element(
    'button',
    { type: 'button', className: 'key--quiet', label: say('delete'), onclick: action },
    icon('icon-default-xl icon-backspace'),
  );

export function closeKeyboards() {
  find('#keys').replaceChildren();
}

function endTyping() {
  coverPress();
  closeKeyboards();
}

/** `type` hears the whole text after each key. */
export function openLetters(start, type) {
  let text = start;
  let rows = letters;
  const write = (next) => type((text = next));
  const keys = element('div', {
    className: 'terminal-keyboard',
    role: 'group',
    label: say('letters'),
  });
  const draw = () => {
    const last = [
      button(
        'key--quiet',
        () => {
          rows = rows === letters ? digits : letters;
          draw();
        },
        rows === letters ? '0-9' : 'abc',
      ),
      backspace(() => write(text.slice(0, -1))),
    ];
    keys.replaceChildren(
      ...rows.map((row, place) =>
        element(
          'div',
          {},
          ...[...row].map((letter) => key(letter, () => write(text + letter))),
          ...(place === rows.length - 1 ? last : []),
        ),
      ),
      element(
        'div',
        {},
        button('key--space', () => write(`${text} `), say('space')),
        button('key--done', endTyping, say('done')),
      ),
    );
  };
  draw();
  find('#keys').replaceChildren(keys);
}

/** The first digit begins a new stake. `type` hears the stake after each key. */
export function openNumbers(start, type) {
  let text = '';
  let isNew = true;
  const write = (next) => {
    text = next;
    isNew = false;
    type(text);
  };
  const add = (sign) => () => {
    const before = isNew ? '' : text;
    if (sign !== '.' || !before.includes('.')) write(before + sign);
  };
  const shorter = () => write((isNew ? String(start ?? '') : text).slice(0, -1));
  find('#keys').replaceChildren(
    element(
      'div',
      { className: 'terminal-pad', role: 'group', label: inMoney(say('stake')) },
      element(
        'div',
        { className: 'keys' },
        ...[...'123456789.0'].map((sign) => key(sign, add(sign))),
        backspace(shorter),
      ),
      element(
        'div',
        { className: 'amounts' },
        ...amounts.map((amount) =>
          key(amount.toLocaleString('sr-Latn-RS'), () => write(String(amount))),
        ),
      ),
      button('btn btn--big btn--quiet', endTyping, say('done')),
    ),
  );
}
