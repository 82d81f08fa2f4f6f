const events = (window.dataLayer ??= []);
events.forEach(record);
events.push = (...added) => {
  added.forEach(record);
  return Array.prototype.push.apply(events, added);
};
