/** Addresses of the operator's back end. In a browser the paths count, on the page's own host. */
export const Environment = {
  production: true,
  OVIX_ADDRESS: '/ovix',
  REST_API_ADDRESS: '/restapi',
  OVIX2_MOBILE_ADDRESS: '/',
  FACE_ADDRESS: '/face-rdc',
  GOOGLE_MAPS_API_KEY: null as string | null,
};
