const askEveryMs = 3000;
const texts = {
  sr: {
    inbox: 'Poruke',
    none: 'Nema novih poruka',
    messages: [
      'Derbi vikenda je u ponudi.',
      'Na stranici meča čekaju statistike oba tima.',
      'Igrajte odgovorno: postavite svoje limite.',
    ],
  },
  en: {
    inbox: 'Inbox',
    none: 'No new messages',
    messages: [
      'The derby of the weekend is in the offer.',
      'The page of a match has the statistics of both teams.',
      'Play responsibly: set your own limits.',
    ],
  },
};
let userToken = '';
let unread = 0;

const panel = document.createElement('dialog');
panel.style.cssText = 'margin: 72px 12px auto auto; width: 320px; border: 0; border-radius: 14px';
panel.addEventListener('click', () => panel.close());

function showCount() {
  const badge = document.getElementById('ft-crm-inbox-badge');
  if (badge && badge.textContent !== String(unread)) badge.textContent = String(unread);
}

function draw({ messages, none }) {
  const shown = Array.from({ length: unread }, (_, index) => messages[index % messages.length]);
  return (unread ? shown : [none]).map((text) => {
    const line = document.createElement('p');
    line.textContent = text;
    return line;
  });
}

async function markRead() {
  unread = 0;
  showCount();
  await ask('/unread/read', { method: 'POST' }).catch(() => null);
}

async function askForCount() {
  if (!userToken) return;
  const answer = await ask('/unread').catch(() => null);
  if (answer?.ok) unread = await answer.json();
  showCount();
}

setInterval(askForCount, askEveryMs);

window.FasttrackCrm = {
  login(token) {
    if (token === userToken) return;
    userToken = token;
    record({ call: 'login' });
    void askForCount();
  },
  logout() {
    userToken = '';
    unread = 0;
    showCount();
    panel.close();
    record({ call: 'logout' });
  },
  toggleInbox() {
    if (panel.open) return panel.close();
    const words = texts[document.documentElement.lang] ?? texts.en;
    panel.setAttribute('aria-label', words.inbox);
    panel.replaceChildren(...draw(words));
    document.body.append(panel);
    panel.showModal();
    if (unread) void markRead();
  },
};
