import { createHmac, randomBytes, timingSafeEqual } from 'node:crypto';

type Claims = {
  /** "account" tokens open the person's account, "business" tokens one business. */
  kind: 'account' | 'business';
  /** The sign-in that the token belongs to: closing it ends the token. */
  sid: string;
  sub: string;
  iat: number;
  exp: number;
};

const secret = randomBytes(32);
const HEADER = encode({ alg: 'HS256', typ: 'JWT' });

function encode(value: unknown): string {
  return Buffer.from(JSON.stringify(value)).toString('base64url');
}

const signatureOf = (content: string) =>
  createHmac('sha256', secret).update(content).digest('base64url');

export function signToken(claims: Claims): string {
  const content = `${HEADER}.${encode(claims)}`;
  return `${content}.${signatureOf(content)}`;
}

/** The claims of a token that is ours and has not expired, else why it is refused. */
export function readToken(token: string, now: Date): Claims | 'invalid' | 'expired' {
  const [header, payload, signature] = token.split('.');
  if (!header || !payload || !signature) return 'invalid';
  const expected = Buffer.from(signatureOf(`${header}.${payload}`));
  const given = Buffer.from(signature);
  if (given.length !== expected.length || !timingSafeEqual(given, expected)) return 'invalid';
  const claims = JSON.parse(Buffer.from(payload, 'base64url').toString()) as Claims;
  return claims.exp * 1000 <= now.getTime() ? 'expired' : claims;
}

export const newRefreshToken = (): string => randomBytes(32).toString('base64url');
