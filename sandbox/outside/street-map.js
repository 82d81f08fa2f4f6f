// Draws rivers, roads and cities on a map of Leaflet: in the page with all betting shops, and in the client.
const styles = `
  .street-map {
    background: #f2f3ee;
    font: 600 12px/1.2 system-ui, sans-serif;
  }
  .street-map .place-name {
    width: auto !important;
    color: #33415c;
    text-shadow: 0 0 3px #ffffff, 0 0 3px #ffffff;
    white-space: nowrap;
    transform-origin: 0 0;
  }
  .street-map .place-name span {
    display: block;
    transform: translateX(-50%);
  }
  .street-map .place-name.river {
    color: #2f6f9f;
    font-style: italic;
    font-weight: 500;
  }
  .street-map.country :is(.place-name.river, .place-name.town) {
    display: none;
  }
  .street-map .leaflet-control-attribution {
    font-size: 10px;
    font-weight: 400;
  }
  .street-map.near .place-name.city {
    font-size: 20px;
  }`;
/** Towns with fewer shops have no name on the map of the country. */
const cityShops = 4;

// The policy of the client's page allows only styles with its mark. Its own ones have it.
const nonce = document.querySelector('style[nonce], link[nonce]')?.nonce ?? '';
void ask('/map/leaflet.css')
  .then((answer) => answer.text())
  .then((leafletStyles) => {
    const textContent = leafletStyles + styles;
    document.head.append(Object.assign(document.createElement('style'), { textContent, nonce }));
  });

window.StreetMap = class {
  /** Lines whose width follows the scale of the map. */
  lines = [];

  constructor(map) {
    this.map = map;
    map.getContainer().classList.add('street-map');
    map.attributionControl.setPrefix('Leaflet');
    map.on('zoomend', () => this.fitScale());
  }

  drawLines(places, color, widthKm, leastPixels, fromZoom = 0) {
    const options = { color, interactive: false, smoothFactor: 0.5 };
    this.lines.push({ line: L.polyline(places, options), widthKm, leastPixels, fromZoom });
  }

  drawArea(places, fillColor) {
    const options = { fillColor, fillOpacity: 1, stroke: false, interactive: false };
    L.polygon(places, options).addTo(this.map);
  }

  write(text, place, kind) {
    const content = document.createElement('span');
    content.textContent = text;
    const icon = L.divIcon({ className: `place-name ${kind}`, html: content });
    L.marker(place, { icon, interactive: false, keyboard: false }).addTo(this.map);
  }

  fitScale() {
    const shownZoom = this.map.getZoom();
    const pixelsPerKm = (256 * 2 ** shownZoom) / (40_075 * Math.cos((44 * Math.PI) / 180));
    const { classList } = this.map.getContainer();
    classList.toggle('country', shownZoom < 8);
    classList.toggle('far', shownZoom < 11);
    classList.toggle('near', shownZoom > 12);
    for (const { line, widthKm, leastPixels, fromZoom } of this.lines) {
      if (shownZoom < fromZoom) {
        line.remove();
        continue;
      }
      line.setStyle({ weight: Math.max(leastPixels, widthKm * pixelsPerKm) });
      // Added in this order each time, so that bridges stay above the rivers.
      line.addTo(this.map).bringToFront();
    }
  }

  draw({ rivers, motorways, roads, cities }) {
    for (const { area, parks } of cities) {
      this.drawArea(area, '#e7e9e3');
      this.drawArea(
        parks.map((park) => [park]),
        '#cfe6c0',
      );
    }
    const all = (part) => cities.flatMap((city) => city[part]);
    for (const { course, widthKm } of rivers) this.drawLines(course, '#a9cfe8', widthKm, 1.2);
    this.drawLines(all('streets'), '#ffffff', 0.016, 1, 12);
    this.drawLines(roads, '#c9ccc6', 0.05, 1.6, 7);
    this.drawLines(all('mainStreets'), '#cdd1ca', 0.05, 2, 11);
    this.drawLines(roads, '#ffffff', 0.038, 0.8, 9);
    this.drawLines(all('mainStreets'), '#ffffff', 0.038, 1.2, 11);
    this.drawLines(motorways, '#dfb04a', 0.07, 1.6);
    this.drawLines(motorways, '#fbdf9d', 0.05, 0.8, 8);
    for (const { name, course } of rivers)
      this.write(name, course[Math.floor(course.length * 0.6)], 'river');
    for (const { name, position, area, shops } of cities) {
      // Below the city, where no pin covers it.
      const south = Math.min(...area.map(([latitude]) => latitude));
      this.write(name, [south, position[1]], shops.length < cityShops ? 'city town' : 'city');
    }
    this.fitScale();
  }
};
