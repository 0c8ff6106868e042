// The web app for the real service: npm run build
import { join } from 'node:path';
import { exportWebApp, fail, installDependencies, root } from './project.mjs';

if (!process.env.KOVA_API_URL) {
  fail('Set KOVA_API_URL: without the address of the service, nobody can sign in.');
}
await installDependencies();
const folder = join(root, 'dist');
console.log('Building the web app …');
await exportWebApp(folder, { CI: '1', NODE_ENV: 'production' });
console.log(`It is in ${folder}`);
