// Only loads the tracker for the service that is named in its own address.
load(`tracker.js${new URL(address).search}`);
