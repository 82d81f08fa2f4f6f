const key = 'push-service.token';

/** Names this browser from now on, as the real service does. Messages for it are only kept by the operator. */
function tokenOfBrowser() {
  const token = localStorage.getItem(key) ?? crypto.randomUUID();
  localStorage.setItem(key, token);
  return token;
}

const apps = [];

window.firebase = {
  apps,
  initializeApp: (options) => apps.push(options),
  messaging: () => ({ getToken: async () => tokenOfBrowser() }),
};
