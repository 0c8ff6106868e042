const MARKER = '/image/upload/';

function withTransformation(url: string | null | undefined, transformation: string) {
  if (!url) return null;
  const start = url.indexOf(MARKER);
  if (start < 0) return url;
  const cut = start + MARKER.length;
  return `${url.slice(0, cut)}${transformation}/${url.slice(cut)}`;
}

/** The address of a square copy, so that no device loads more pixels than it draws. */
export function cldSquare(url: string | null | undefined, size = 96) {
  return withTransformation(url, `c_fill,g_auto,w_${size},h_${size},f_auto,q_auto`);
}

export function cldWidth(url: string | null | undefined, width = 400) {
  return withTransformation(url, `c_fill,g_auto,w_${width},f_auto,q_auto`);
}
