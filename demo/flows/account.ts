/*
 * Registers the routes by which a person signs up, proves an email, signs in and enters one of
 * their businesses. Register leads to an email challenge; the password, Google and verification
 * routes meet in `continueAccount`, which either opens the account or asks for a second factor
 * first. With an open account a person can start, join or enter a business, and `openBusiness`
 * then makes the answer. The order of registration matters: the mode check comes first, then the
 * public routes, then `requireAccount`, then the routes that read the account from the request.
 */
import { z } from 'zod';
import { requireAccount } from '../engine/access';
import { readBody } from '../engine/body';
import { Refusal } from '../engine/refusal';
import type { Flow, Request, Service } from '../engine/service';
import type { Account } from '../state';
import {
  acceptInvitation,
  createPerson,
  enterWithGoogle,
  findOpenInvitation,
  openNewBusiness,
} from './businesses';
import {
  askSecondFactor,
  checkNewPassword,
  checkPassword,
  findAccount,
  openChallenge,
  passSecondFactor,
  readChallenge,
  SAMPLE_CODE,
} from './credentials';
import { accountProfile, openAccount, openBusiness, placesOf, refreshAccount } from './sessions';

/**
 * `+56911112222` passes; the same number without `+56`, or with spaces, does not.
 */
const chileanMobile = z.string().regex(/^\+569\d{8}$/);
const draft = z.strictObject({
  firstName: z.string().min(1),
  lastName: z.string().min(1),
  phone: chileanMobile,
  email: z.email(),
  password: z.string(),
});
/**
 * Both shapes are strict, so a body has either `code` or `token`; one with both fits neither and
 * is refused.
 */
const invitationKey = z.union([
  z.strictObject({ code: z.string() }),
  z.strictObject({ token: z.string() }),
]);

/**
 * The last step of the sign-ins that have not yet asked for a second factor. The answer is either
 * a challenge or an open account, so callers pass it on without looking into it.
 * `/account/mfa/verify` calls `openAccount` directly, since coming back here would ask for the
 * factor again.
 */
function continueAccount(service: Service, account: Account, c: Request) {
  if (account.secondFactor) {
    return askSecondFactor(service.state, 'account', account.id, account.email);
  }
  return openAccount(service, account, c);
}

function sendCode({ state }: Service, email: string) {
  state.mails.push({ to: email, subject: 'Tu código de Kova', text: SAMPLE_CODE });
}

/**
 * Mails the code and answers a token for the challenge. `/account/verify-email` needs both,
 * together with the same email.
 */
function askVerification(service: Service, account: Account) {
  sendCode(service, account.email);
  return {
    status: 'verification_required',
    email: account.email,
    verificationToken: openChallenge(service.state, 'email', account.id),
  };
}

function refusePlatformAdmin(account: Account) {
  if (!account.platformAdmin) return;
  throw new Refusal(403, 'ACCOUNT_PLATFORM_ADMIN', 'Entra por el acceso de plataforma.');
}

/**
 * Register demands a phone, but the body of the Google sign-in has none, so an account may get
 * this far without one. The person can add it with `PATCH /account/me`.
 */
function needPhone(account: Account) {
  if (account.phone) return;
  throw new Refusal(422, 'ACCOUNT_PHONE_REQUIRED', 'Falta el celular de la cuenta.');
}

/** The person's own account, from which businesses are entered. */
export const account: Flow = (api, service) => {
  // Registered before the other routes, so that in legacy mode it answers in their place, in the
  // form of an unknown route: `Cannot POST /account/login`.
  api.use('/account/*', async (c, next) => {
    if (service.settings.signInMode === 'legacy') {
      return c.json({ statusCode: 404, message: `Cannot ${c.req.method} ${c.req.path}` }, 404);
    }
    await next();
  });

  api.post('/account/register', async (c) => {
    const body = await readBody(c, draft);
    checkNewPassword(body.password);
    if (findAccount(service.state, body.email)) {
      throw new Refusal(409, 'ACCOUNT_EMAIL_TAKEN', 'Ya hay una cuenta con este correo.');
    }
    const person = createPerson(service, { ...body, emailVerified: false });
    return c.json(askVerification(service, person), 201);
  });

  api.post('/account/verify-email', async (c) => {
    const body = await readBody(
      c,
      z.strictObject({ email: z.string(), code: z.string(), verificationToken: z.string() }),
    );
    const { ownerId, id } = readChallenge(service.state, 'email', body.verificationToken);
    const person = service.state.accounts.get(ownerId);
    // The token finds the account, and the email in the body must be that account's. A wrong email
    // and a wrong code get the same refusal.
    if (!person || person.email !== body.email || body.code !== SAMPLE_CODE) {
      const status = service.settings.wrongSecretsAreUnauthorized ? 401 : 400;
      throw new Refusal(status, 'ACCOUNT_CODE_INVALID', 'El código no es correcto.');
    }
    // The challenge goes once the code is right, so this route does not use it up on a mistyped
    // code.
    service.state.challenges.delete(id);
    person.emailVerified = true;
    return c.json(continueAccount(service, person, c));
  });

  api.post('/account/resend-code', async (c) => {
    const { email } = await readBody(c, z.strictObject({ email: z.string() }));
    // The answer is 204 with or without such an account, so it does not tell whether the email is
    // known.
    if (findAccount(service.state, email)) sendCode(service, email);
    return c.body(null, 204);
  });

  api.post('/account/login', async (c) => {
    const body = await readBody(c, z.strictObject({ email: z.string(), password: z.string() }));
    const person = checkPassword(service, body.email, body.password);
    // Comes after the password check, so a wrong password does not reveal that the account is a
    // platform admin's.
    refusePlatformAdmin(person);
    // The right password does not open an unverified account: a new code goes out, and the client
    // carries on at `/account/verify-email`.
    if (!person.emailVerified) return c.json(askVerification(service, person));
    return c.json(continueAccount(service, person, c));
  });

  api.post('/account/google', async (c) => {
    const body = await readBody(
      c,
      z.strictObject({
        idToken: z.string(),
        firstName: z.string().optional(),
        lastName: z.string().optional(),
      }),
    );
    const person = enterWithGoogle(service, body);
    refusePlatformAdmin(person);
    return c.json(continueAccount(service, person, c));
  });

  api.post('/account/mfa/verify', async (c) => {
    const { mfaChallengeToken, code } = await readBody(
      c,
      z.strictObject({ mfaChallengeToken: z.string(), code: z.string() }),
    );
    const { ownerId } = passSecondFactor(service.state, 'account', mfaChallengeToken, code);
    const person = service.state.accounts.get(ownerId);
    if (!person) throw new Refusal(401, 'UNAUTHORIZED', 'Unauthorized');
    return c.json(openAccount(service, person, c));
  });

  api.post('/account/refresh', async (c) => {
    const body = await readBody(c, z.strictObject({ refreshToken: z.string().optional() }));
    return c.json(refreshAccount(service, body.refreshToken));
  });

  api.post('/account/logout', async (c) => {
    const { refreshToken } = await readBody(
      c,
      z.strictObject({ refreshToken: z.string().optional() }),
    );
    for (const [id, signIn] of service.state.signIns) {
      if (signIn.refreshToken === refreshToken) service.state.signIns.delete(id);
    }
    return c.body(null, 204);
  });

  // Hono runs handlers in the order of their registration, and the routes above answer without
  // calling `next`, so this check applies to those below. A route that reads `c.get('account')`
  // must stay under this line.
  api.use('/account/*', requireAccount(service));

  api.get('/account/me', (c) => c.json(accountProfile(service.state, c.get('account'))));

  api.patch('/account/me', async (c) => {
    const changes = await readBody(
      c,
      z.strictObject({
        phone: chileanMobile.optional(),
        firstName: z.string().min(1).optional(),
        lastName: z.string().min(1).optional(),
      }),
    );
    // Fields left out of the body are missing from `changes` too, so `Object.assign` leaves their
    // values alone.
    return c.json(accountProfile(service.state, Object.assign(c.get('account'), changes)));
  });

  api.post('/account/businesses', async (c) => {
    const { name } = await readBody(c, z.strictObject({ name: z.string().trim().min(2) }));
    // Checked before anything is created, so a refusal leaves no business behind.
    needPhone(c.get('account'));
    const owner = openNewBusiness(service, c.get('account'), name);
    return c.json(openBusiness(service, owner, c), 201);
  });

  api.post('/account/join', async (c) => {
    const key = await readBody(c, invitationKey);
    needPhone(c.get('account'));
    const invitation = findOpenInvitation(service, (one) =>
      'code' in key ? one.shortCode === key.code : one.token === key.token,
    );
    const member = acceptInvitation(service, invitation, c.get('account'));
    return c.json(openBusiness(service, member, c));
  });

  api.post('/account/enter', async (c) => {
    const { tenantId } = await readBody(c, z.strictObject({ tenantId: z.string() }));
    const person = c.get('account');
    // Looks among the person's own places, so a business that does not exist and one they do not
    // belong to give the same 404.
    const member = placesOf(service.state, person).find((one) => one.tenantId === tenantId);
    if (!member) throw new Refusal(404, 'ACCOUNT_BUSINESS_NOT_FOUND', 'Sin acceso al negocio.');
    // This second factor belongs to the membership, apart from the account's own. The challenge
    // therefore carries the member's id and, unlike the one in `continueAccount`, the id of the
    // current sign-in.
    if (member.secondFactor) {
      const { id } = c.get('accountSignIn');
      return c.json(askSecondFactor(service.state, 'business', member.id, person.email, id));
    }
    return c.json(openBusiness(service, member, c));
  });
};
