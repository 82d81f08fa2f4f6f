// Only brings the tracker, for the service that its own address names.
load(`tracker.js${new URL(address).search}`);
