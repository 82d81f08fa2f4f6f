// The address contains the service for which this script runs.
const provider = new URL(address).searchParams.get('provider');
const calls = window.trackingCalls[provider];
const take = (call) => record({ provider, ...call });
calls.forEach(take);
calls.push = (...added) => {
  added.forEach(take);
  return Array.prototype.push.apply(calls, added);
};
