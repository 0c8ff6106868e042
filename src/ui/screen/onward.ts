/**
 * A page that is open already is returned to, whether people go on to it or back. Whoever leads them on notes it
 * here, and their focus goes along.
 */
export const onward = { isNoted: false };
