/*
 * Turns an open invitation into a person with an opened business, found either by its short code
 * or by the token of a link. Both routes look the invitation up first, settle who the person is,
 * pass both to acceptInvitation and hand the result to openBusiness for the reply. The short-code
 * route creates the person itself, while the link route leaves that to enterWithGoogle. The
 * preview reads an invitation without accepting it.
 */
import { z } from 'zod';
import { readBody } from '../engine/body';
import { newId } from '../engine/ids';
import { Refusal } from '../engine/refusal';
import type { Flow } from '../engine/service';
import { acceptInvitation, createPerson, enterWithGoogle, findOpenInvitation } from './businesses';
import { checkNewPassword, emailOfGoogleToken, findAccount } from './credentials';
import { openBusiness } from './sessions';

const names = { firstName: z.string().optional(), lastName: z.string().optional() };
const newPerson = z.strictObject({
  shortCode: z.string(),
  firstName: z.string().min(1),
  lastName: z.string(),
  phone: z.string().optional(),
  password: z.string(),
});
const googlePerson = z.strictObject({ shortCode: z.string(), idToken: z.string(), ...names });

/** Invitations as they are redeemed without an account: by a link, or by a short code. */
export const invitations: Flow = (api, service) => {
  api.post('/invitations/redeem-code', async (c) => {
    // Both shapes are strict, so a body that mixes password and idToken fits neither, and the `in`
    // checks below can tell the two cases apart.
    const body = await readBody(c, z.union([newPerson, googlePerson]));
    const invitation = findOpenInvitation(service, (one) => one.shortCode === body.shortCode);
    if ('password' in body) checkNewPassword(body.password);
    // Refused before createPerson runs, so a taken email leaves no second person behind. Google
    // bodies are checked too, by the invitation's email and not the token's.
    if (invitation.email && findAccount(service.state, invitation.email)) {
      throw new Refusal(409, 'INVITATION_ACCOUNT_EXISTS', 'Ya hay una cuenta con este correo.');
    }
    // The email of a Google token wins over the invitation's. With neither, a fresh id makes up an
    // address, so two such people don't share one.
    const email =
      'idToken' in body
        ? emailOfGoogleToken(body.idToken)
        : (invitation.email ?? `${newId()}@sin-correo.test`);
    const person = createPerson(service, {
      email,
      password: 'password' in body ? body.password : null,
      firstName: body.firstName ?? '',
      lastName: body.lastName ?? '',
      phone: 'phone' in body ? (body.phone ?? null) : null,
      emailVerified: true,
    });
    return c.json(openBusiness(service, acceptInvitation(service, invitation, person), c), 201);
  });

  api.get('/invitations/preview/:code', (c) => {
    const code = c.req.param('code');
    const { tenantId, email, expiresAt } = findOpenInvitation(
      service,
      (one) => one.shortCode === code,
    );
    const businessName = service.state.tenants.get(tenantId)?.name;
    return c.json({ businessName, ...(email && { email }), expiresAt });
  });

  api.post('/invitations/:token/accept', async (c) => {
    const body = await readBody(c, z.strictObject({ idToken: z.string(), ...names }));
    const token = c.req.param('token');
    const invitation = findOpenInvitation(service, (one) => one.token === token);
    const person = enterWithGoogle(service, body);
    return c.json(openBusiness(service, acceptInvitation(service, invitation, person), c));
  });
};
