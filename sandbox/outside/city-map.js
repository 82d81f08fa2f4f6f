// A map of Leaflet with the names of our cities: in the page with all betting shops, and in the client.
const styles = `
  .city-map {
    background: #e6ebde;
    font: 600 12px/1.2 system-ui, sans-serif;
  }
  .city-map .place-name {
    width: auto !important;
    color: #33415c;
    text-shadow: 0 0 3px #ffffff, 0 0 3px #ffffff;
    white-space: nowrap;
    transform-origin: 0 0;
  }
  .city-map .place-name span {
    display: block;
    padding-top: 4px;
    transform: translateX(-50%);
  }
  .city-map.country .place-name.town {
    display: none;
  }
  .city-map .leaflet-control-attribution {
    font-size: 10px;
    font-weight: 400;
  }
  .city-map.near .place-name {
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

window.CityMap = class extends L.Map {
  constructor(place, options) {
    super(place, { ...options, renderer: L.canvas({ padding: 0.3 }), zoomControl: false });
    L.control.zoom({ position: 'bottomright' }).addTo(this);
    this.attributionControl.setPrefix('Leaflet');
    this.getContainer().classList.add('city-map');
    this.on('zoomend', () => this.fitScale());
    this.fitScale();
  }

  fitScale() {
    const { classList } = this.getContainer();
    classList.toggle('country', this.getZoom() < 8);
    classList.toggle('far', this.getZoom() < 11);
    classList.toggle('near', this.getZoom() > 13);
  }

  writeNames(cities) {
    for (const { name, position, shops } of cities) {
      const content = document.createElement('span');
      content.textContent = name;
      const className = shops.length < cityShops ? 'place-name town' : 'place-name';
      const icon = L.divIcon({ className, html: content });
      // Below the city's pins, and above those of its neighbours.
      const south = Math.min(position[0], ...shops.map((shop) => shop.position[0]));
      const options = { icon, interactive: false, keyboard: false, zIndexOffset: 999 };
      L.marker([south, position[1]], options).addTo(this);
    }
  }
};
