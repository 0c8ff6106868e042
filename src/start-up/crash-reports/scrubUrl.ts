const SECRET_PARAMETERS =
  /([?&])(token|code|pin|password|secret|key|authorization|invite|vt|t|email)=[^&]*/gi;

/** The segments after which a path names a token or a gift card's code. */
const SECRET_SEGMENTS =
  /(\/|^)(by-token|public\/purchase-orders|gift-cards|invitations(?=\/[^/?#]+\/accept))\/[^/?#]+/g;

/** Takes out of a URL whatever would let its reader act as somebody else. */
export const scrubUrl = (text: string) =>
  text.replace(SECRET_PARAMETERS, '$1$2=[redacted]').replace(SECRET_SEGMENTS, '$1$2/[redacted]');
