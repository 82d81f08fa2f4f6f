// Shows push messages while no page of the client is open. The client hands over the settings of the push
// project in the address, so that this file holds no keys.
const { pushApp, pushMessaging, ...options } = Object.fromEntries(
  new URL(location.href).searchParams,
);
const scripts = [pushApp, pushMessaging];
// An address is easily forged, and this worker lives on: it runs nothing but the scripts of the push service.
if (scripts.every((address) => address?.startsWith('https://www.gstatic.com/firebasejs/'))) {
  importScripts(...scripts);
  firebase.initializeApp(options);
  firebase.messaging();
}
