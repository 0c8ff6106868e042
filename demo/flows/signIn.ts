/*
 * Signs people into a business by password or Google, and registers new people together with a new
 * business. Both ways of signing in share continueSignIn, which opens the business, offers a
 * choice of several or asks for a second-factor code. The last two answers need another request,
 * to select-workspace or mfa-verify, which brings back the token it was given. Registering with
 * Google opens the business at once, while registering by email only sends a link, because
 * password login refuses an unconfirmed address.
 */
import { z } from 'zod';
import { readBody } from '../engine/body';
import { newId } from '../engine/ids';
import { Refusal } from '../engine/refusal';
import type { Flow, Request, Service } from '../engine/service';
import { type Account, findIn, type Member } from '../state';
import { createPerson, openNewBusiness } from './businesses';
import {
  askSecondFactor,
  checkNewPassword,
  checkPassword,
  emailOfGoogleToken,
  findAccount,
  openChallenge,
  passSecondFactor,
  readChallenge,
} from './credentials';
import { openBusiness, placesOf, refreshBusiness } from './sessions';

const credentials = z.strictObject({ email: z.string(), password: z.string() });
const workspaceChoice = z.strictObject({ selectorToken: z.string(), tenantId: z.string() });
const secondFactor = z.strictObject({ mfaChallengeToken: z.string(), code: z.string() });
/**
 * Optional, so that a request without a token reaches the refresh itself and gets its 401 instead
 * of an error about the body.
 */
const refresh = z.strictObject({ refreshToken: z.string().optional() });
const place = {
  countryCode: z.string(),
  timeZone: z.string(),
  currencyCode: z.string(),
};
const emailRegistration = z.strictObject({
  tenantName: z.string().min(2),
  firstName: z.string().min(1),
  lastName: z.string(),
  email: z.email(),
  phone: z.string(),
  password: z.string(),
  ...place,
});
const googleRegistration = z.strictObject({
  idToken: z.string(),
  tenantName: z.string().min(2),
  firstName: z.string().optional(),
  lastName: z.string().optional(),
  ...place,
});

/**
 * Looks at the second factor set on the member, and opens the business directly when there is
 * none.
 */
function enterOrAskCode(service: Service, member: Member, email: string, c: Request) {
  if (member.secondFactor) return askSecondFactor(service.state, 'business', member.id, email);
  return openBusiness(service, member, c);
}

/**
 * Only active places count. None is a refusal, one is entered without asking, and two or more give
 * a list and a token tied to the account.
 */
function continueSignIn(service: Service, account: Account, c: Request) {
  const { state } = service;
  const places = placesOf(state, account);
  const [only] = places;
  if (!only) throw new Refusal(403, 'USER_INACTIVE', 'La cuenta no tiene un negocio activo.');
  if (places.length > 1) {
    return {
      status: 'select_workspace',
      selectorToken: openChallenge(state, 'workspace', account.id),
      workspaces: places.map(({ tenantId }) => ({
        tenantId,
        name: state.tenants.get(tenantId)?.name ?? '',
      })),
    };
  }
  // From here there is exactly one place. The account's second factor is looked at first and the
  // member's own after it, so at most one code is asked for even if both are set.
  if (account.secondFactor) return askSecondFactor(state, 'business', only.id, account.email);
  return enterOrAskCode(service, only, account.email, c);
}

/** Signing straight into a business, and renewing that session. */
export const signIn: Flow = (api, service) => {
  api.post('/auth/login', async (c) => {
    const { email, password } = await readBody(c, credentials);
    const account = checkPassword(service, email, password);
    // Comes after the password check, so the state of the address is told only to someone who gave
    // the right password.
    if (!account.emailVerified) throw new Refusal(401, null, 'EMAIL_NOT_VERIFIED');
    return c.json(continueSignIn(service, account, c));
  });

  api.post('/auth/select-workspace', async (c) => {
    const { selectorToken, tenantId } = await readBody(c, workspaceChoice);
    const { ownerId } = readChallenge(service.state, 'workspace', selectorToken);
    const account = service.state.accounts.get(ownerId);
    // The places are read again instead of relying on the list sent earlier, so a place
    // deactivated since then can't be entered. The business is searched only among those of the
    // account in the challenge.
    const member = account && placesOf(service.state, account).find((m) => m.tenantId === tenantId);
    if (!member) throw new Refusal(404, 'ACCOUNT_BUSINESS_NOT_FOUND', 'Sin acceso al negocio.');
    return c.json(enterOrAskCode(service, member, account.email, c));
  });

  api.post('/auth/login/mfa-verify', async (c) => {
    const { mfaChallengeToken, code } = await readBody(c, secondFactor);
    const passed = passSecondFactor(service.state, 'business', mfaChallengeToken, code);
    const member = service.state.members.get(passed.ownerId);
    if (!member) throw new Refusal(401, 'USER_INACTIVE', 'La cuenta está inactiva.');
    // Passes on the origin kept in the challenge, so the new sign-in stays linked to the account
    // sign-in where it began, if there was one.
    return c.json(openBusiness(service, member, c, passed.enteredFrom));
  });

  api.post('/auth/refresh', async (c) => {
    const { refreshToken } = await readBody(c, refresh);
    return c.json(refreshBusiness(service, refreshToken));
  });

  api.post('/auth/google/token', async (c) => {
    const { idToken } = await readBody(c, z.strictObject({ idToken: z.string() }));
    const account = findAccount(service.state, emailOfGoogleToken(idToken));
    // An unknown address is not an error here: the answer tells the client to go on to
    // registration.
    if (!account) return c.json({ status: 'register_required' });
    // The spread comes last on purpose: when there are several businesses, its 'select_workspace'
    // replaces the 'ok'.
    return c.json({ status: 'ok', ...continueSignIn(service, account, c) });
  });

  api.post('/auth/register-with-google', async (c) => {
    const body = await readBody(c, googleRegistration);
    // The address comes from the Google token and not from the body, which is why it is stored as
    // verified. The person starts without a password.
    const person = createPerson(service, {
      email: emailOfGoogleToken(body.idToken),
      password: null,
      firstName: body.firstName ?? '',
      lastName: body.lastName ?? '',
      phone: null,
      emailVerified: true,
    });
    return c.json(openBusiness(service, openNewBusiness(service, person, body.tenantName), c), 201);
  });

  api.post('/auth/register-with-email', async (c) => {
    const { tenantName, ...body } = await readBody(c, emailRegistration);
    // Runs before anything is created, so a refused password leaves neither a person nor a
    // business behind.
    checkNewPassword(body.password);
    const person = createPerson(service, { ...body, emailVerified: false });
    openNewBusiness(service, person, tenantName);
    const token = newId();
    // The token is both the key and the id of the challenge, and ownerId holds the new account's
    // id, by which the link's route finds the account to confirm.
    service.state.challenges.set(token, {
      id: token,
      kind: 'email',
      ownerId: person.id,
      enteredFrom: null,
    });
    const link = `${new URL(c.req.url).origin}/api/auth/verify-email?token=${token}`;
    service.state.mails.push({ to: person.email, subject: 'Confirma tu correo', text: link });
    return c.json({ message: 'Revisa tu correo.' }, 201);
  });

  api.get('/auth/verify-email', (c) => {
    const { ownerId } = readChallenge(service.state, 'email', c.req.query('token') ?? '');
    const account = findIn(service.state.accounts, ({ id }) => id === ownerId);
    // Login depends on this flag. If the account no longer exists nothing is changed, and the page
    // shows the same text.
    if (account) account.emailVerified = true;
    return c.text('Tu correo quedó confirmado. Ya puedes iniciar sesión en la app.');
  });

  api.post('/auth/forgot-password', async (c) => {
    const { email } = await readBody(c, z.strictObject({ email: z.string() }));
    if (findAccount(service.state, email)) {
      service.state.mails.push({ to: email, subject: 'Crea una contraseña nueva', text: '' });
    }
    // The answer is the same whether or not the account was found, so it doesn't tell which
    // addresses are registered.
    return c.json({ message: 'Si la cuenta existe, enviamos las instrucciones.' });
  });
};
