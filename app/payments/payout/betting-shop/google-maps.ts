/** The part of the maps provider's script that the client uses. */
export interface GoogleMaps {
  Map: new (place: HTMLElement, options: object) => GoogleMap;
  Marker: new (options: object) => { addListener(event: 'click', call: () => void): void };
  InfoWindow: new (options: { content: HTMLElement }) => {
    open(map: GoogleMap, marker: object): void;
  };
  LatLngBounds: new () => { extend(position: MapPosition): void };
  Size: new (width: number, height: number) => object;
  Point: new (x: number, y: number) => object;
  /** Missing without a key. */
  places?: {
    PlacesService: new (map: GoogleMap) => {
      nearbySearch(request: PlaceSearch, found: FoundPlaces): void;
    };
    PlacesServiceStatus: { OK: string };
  };
}

export interface GoogleMap {
  fitBounds(bounds: object): void;
}

/** The provider's own positions have methods in place of these fields. It takes both. */
export interface MapPosition {
  lat: number | (() => number);
  lng: number | (() => number);
}

export interface Place {
  name?: string;
  /** The short address. */
  vicinity?: string;
  geometry?: { location: MapPosition };
}

export interface PlaceSearch {
  query: { name?: string; rankBy: string };
  fields: string[];
  location: MapPosition;
  name?: string;
  rankby: string;
  radius: number;
}

export type FoundPlaces = (places: Place[] | null, status: string) => void;

/** Undefined until the provider's script runs. */
export const googleMaps = (): GoogleMaps | undefined =>
  (globalThis as { google?: { maps?: GoogleMaps } }).google?.maps;
