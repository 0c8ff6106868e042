/*
 * Keeps the devices that asked for push messages, each stored under its token and tied to the
 * member who registered it.
 */
import { z } from 'zod';
import { readBody } from '../engine/body';
import type { Flow } from '../engine/service';
import { put } from '../state';

const registration = z.strictObject({
  platform: z.enum(['EXPO']),
  token: z.string().min(1),
  deviceInfo: z.strictObject({
    os: z.string(),
    osVersion: z.string(),
    model: z.string().nullable(),
    branchId: z.string(),
  }),
});

/** Which devices hear of new orders while nobody looks at them. */
export const pushDevices: Flow = (api, { state }) => {
  api.post('/push-notifications/register', async (c) => {
    const { token, ...device } = await readBody(c, registration);
    // The token serves as the row's id, which is what lets revoke delete by token alone.
    put(state.pushDevices, { ...device, id: token, memberId: c.get('caller').member.id });
    return c.json({ registered: true }, 201);
  });

  api.delete('/push-notifications/revoke', async (c) => {
    const { token } = await readBody(c, z.strictObject({ token: z.string() }));
    // A token that is not registered gets the same 204, so revoking twice does no harm.
    state.pushDevices.delete(token);
    return c.body(null, 204);
  });
};
