/*
 * Reads and replaces the delivery fee kept for each branch. Both routes settle the branch through
 * `branchInPath` first, and the write also asks for BRANCH_SETTINGS_EDIT.
 */
import { z } from 'zod';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { readBody } from '../engine/body';
import type { Flow } from '../engine/service';
import { put } from '../state';
import { branchInPath } from './branches';

/**
 * The key must be sent, though null is a valid fee.
 */
const config = z.strictObject({ fee: z.number().min(0).nullable() });

export const deliveryConfigs: Flow = (api, service) => {
  api.get('/branches/:id/delivery-config', (c) => {
    const { id } = branchInPath(service, c);
    // No saved row and a saved null give the same answer, while a fee of 0 stays 0.
    return c.json({ fee: service.state.deliveryConfigs.get(id)?.fee ?? null });
  });

  api.put('/branches/:id/delivery-config', async (c) => {
    const { id } = branchInPath(service, c, PERMISSIONS.BRANCH_SETTINGS_EDIT);
    const { fee } = put(service.state.deliveryConfigs, { id, ...(await readBody(c, config)) });
    return c.json({ fee });
  });
};
