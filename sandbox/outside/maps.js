// Plays the provider of maps: a map with markers, and a search for places around a position.
const parameters = new URL(address).searchParams;
const mostFound = 20;

/** Positions have fields when the client makes them, and methods when they come from here. */
const toPair = ({ lat, lng }) => (typeof lat === 'function' ? [lat(), lng()] : [lat, lng]);
const askFor = async (path) => (await ask(path)).json();

class Map {
  constructor(place, { center, zoom }) {
    const area = document.createElement('div');
    area.style.cssText = 'height: 100%; isolation: isolate';
    place.replaceChildren(area);
    this.leaflet = new CityMap(area, {
      center: toPair(center),
      zoom,
      minZoom: 11,
      maxZoom: 18,
      // Otherwise the player could not scroll past the map.
      scrollWheelZoom: false,
      dragging: !L.Browser.mobile,
    });
    new ResizeObserver(() => this.leaflet.invalidateSize()).observe(area);
    void askFor('/map/places.json').then((cities) => this.leaflet.writeNames(cities));
  }

  fitBounds({ positions }) {
    this.leaflet.fitBounds(positions, { padding: [30, 30], animate: false });
  }
}

class Marker {
  constructor({ map, position, title, icon: { url, scaledSize, anchor } }) {
    this.position = toPair(position);
    const icon = L.icon({ iconUrl: url, iconSize: scaledSize.pair, iconAnchor: anchor.pair });
    const options = {
      icon,
      title,
      alt: title,
      interactive: Boolean(title),
      keyboard: Boolean(title),
    };
    this.leaflet = L.marker(this.position, options).addTo(map.leaflet);
  }

  addListener(event, call) {
    this.leaflet.on(event, call);
  }
}

class InfoWindow {
  constructor({ content }) {
    this.leaflet = L.popup({ offset: [-5, -28] }).setContent(content);
  }

  open(map, { position }) {
    this.leaflet.setLatLng(position).openOn(map.leaflet);
  }
}

class LatLngBounds {
  positions = [];

  extend(position) {
    this.positions.push(toPair(position));
  }
}

class Pair {
  constructor(...pair) {
    this.pair = pair;
  }
}

class PlacesService {
  nearbySearch({ location, name = '', radius }, found) {
    void askFor(`/map/around.json?ll=${toPair(location).join()}`).then(
      (places) => {
        const fitting = places
          .filter((place) => place.distance <= radius && place.name.includes(name))
          .slice(0, mostFound)
          .map(({ name, vicinity, position: [lat, lng] }) => ({
            name,
            vicinity,
            geometry: { location: { lat: () => lat, lng: () => lng } },
          }));
        found(fitting, fitting.length ? 'OK' : 'ZERO_RESULTS');
      },
      () => found(null, 'UNKNOWN_ERROR'),
    );
  }
}

await load('/map/leaflet.js');
await load('city-map.js');
const maps = { Map, Marker, InfoWindow, LatLngBounds, Size: Pair, Point: Pair };
if (parameters.get('libraries') === 'places') {
  maps.places = { PlacesService, PlacesServiceStatus: { OK: 'OK' } };
}
window.google = { maps };
window[parameters.get('callback')]();
