/*
 * Lists, rotates and revokes the API keys of the caller's tenant. The routes reach the keys
 * through `keysOf`, which checks the permission first, and both rotate and delete go through
 * `revoke`.
 */
import { need } from '../engine/access';
import { newId } from '../engine/ids';
import { found, Refusal } from '../engine/refusal';
import type { Flow, Request } from '../engine/service';
import type { ApiKey } from '../records/apiKeys';
import { put, rowsOf } from '../state';

const view = ({ tenantId, ...key }: ApiKey) => key;

/** Keys of other systems. They are made elsewhere. */
export const apiKeys: Flow = (api, service) => {
  const keysOf = (c: Request) => {
    need(c.get('caller'), 'SETTINGS_INTEGRATIONS_MANAGE');
    return rowsOf(service.state.apiKeys, c.get('caller').tenant.id);
  };

  function revoke(c: Request): ApiKey {
    const key = found(
      keysOf(c).find(({ id }) => id === c.req.param('id')),
      'la llave',
    );
    // A revoked key can be neither rotated nor revoked again, so the first `revokedAt` stays.
    if (key.revokedAt) throw new Refusal(409, 'API_KEY_REVOKED', 'La llave ya no sirve.');
    return Object.assign(key, { isActive: false, revokedAt: service.clock.iso() });
  }

  api.get('/tenant-api-keys', (c) => c.json(keysOf(c).map(view)));

  api.patch('/tenant-api-keys/:id/rotate', (c) => {
    const old = revoke(c);
    // The full key appears in this one answer; the stored row gets just its last four characters.
    const plaintextKey = `${old.keyPrefix}${newId().replaceAll('-', '')}`;
    // `old` is already revoked here, so the copy has to set `isActive` and `revokedAt` back.
    const key = put(service.state.apiKeys, {
      ...old,
      id: newId(),
      last4: plaintextKey.slice(-4),
      isActive: true,
      revokedAt: null,
    });
    return c.json({ ...view(key), plaintextKey });
  });

  api.delete('/tenant-api-keys/:id', (c) => {
    revoke(c);
    return c.body(null, 204);
  });
};
