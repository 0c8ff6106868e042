/*
 * Takes in pictures and serves them back from the state. An upload goes from the folder's
 * permission check to storePicture, which validates the file, keeps its bytes and returns an
 * address. That address leads to the route in mediaFiles, which is a separate flow.
 */
import type { PermissionKey } from '@/core/permissions/permissionKeys';
import { need } from '../engine/access';
import { API_ROOT } from '../engine/apiRoot';
import { newId } from '../engine/ids';
import { found, Refusal } from '../engine/refusal';
import type { Flow, Request, Service } from '../engine/service';
import { put } from '../state';

/**
 * 10 MiB, or 10485760 bytes; a file of exactly that size still passes.
 */
const MAX_BYTES = 10 * 1024 * 1024;
const TYPES = ['image/jpeg', 'image/png', 'image/webp', 'image/gif', 'image/avif'];

/** Who may put pictures into each folder. */
const FOLDERS: Record<string, PermissionKey[]> = {
  products: ['CATALOG_CREATE_PRODUCT', 'CATALOG_EDIT_PRODUCT'],
  categories: ['CATALOG_CREATE_PRODUCT', 'CATALOG_EDIT_PRODUCT'],
  logos: ['WEBSITE_EDIT', 'ONLINE_STORE_MANAGE', 'BRANCH_SETTINGS_EDIT', 'SETTINGS_GENERAL_EDIT'],
  'menu-hero': ['WEBSITE_EDIT', 'ONLINE_STORE_MANAGE'],
  'refund-evidence': ['POS_CREATE_ORDER', 'POS_REFUND'],
};

/** Keeps the picture in the part "file" of a form. Answers its public address. */
export async function storePicture(service: Service, c: Request, folder: string): Promise<string> {
  // Neither the folder nor the permission is checked here, so callers must do both first.
  const { file } = await c.req.parseBody();
  // A missing part and a plain text field both end here, since neither is a File.
  if (!(file instanceof File)) throw new Refusal(400, null, 'Falta el archivo.');
  if (file.size > MAX_BYTES) throw new Refusal(413, null, 'El archivo es muy grande.');
  if (!TYPES.includes(file.type)) throw new Refusal(400, null, 'El archivo no es una imagen.');
  const { id } = put(service.state.mediaFiles, {
    id: newId(),
    tenantId: c.get('caller').tenant.id,
    folder,
    type: file.type,
    bytes: await file.arrayBuffer(),
  });
  // Takes the origin from the request, so the address matches the host through which the picture
  // was uploaded.
  return `${new URL(c.req.url).origin}${API_ROOT}/media/files/${id}`;
}

export const media: Flow = (api, service) => {
  api.post('/media/upload', async (c) => {
    const folder = c.req.query('folder') ?? '';
    const keys = FOLDERS[folder];
    if (!keys) throw new Refusal(400, null, `No existe la carpeta "${folder}".`);
    // Runs before the form is parsed, so a refused caller's file is never stored.
    need(c.get('caller'), ...keys);
    return c.json({ url: await storePicture(service, c, folder) }, 201);
  });
};

/** Pictures are shown without signing in, as on the web store. */
export const mediaFiles: Flow = (api, service) => {
  api.get('/media/files/:id', (c) => {
    const { type, bytes } = found(service.state.mediaFiles.get(c.req.param('id')), 'la imagen');
    return c.body(bytes, 200, { 'Content-Type': type });
  });
};
