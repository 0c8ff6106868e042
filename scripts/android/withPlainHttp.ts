/*
 * Writes Android's network security rules, so that a release speaks plain http only to the hosts
 * of configured http or ws addresses. The hosts are gathered first; then one step writes a rules
 * file for each build type into the native project, and another makes the manifest's application
 * element point to it. Without such an address, the configuration comes back unchanged.
 */
import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import {
  AndroidConfig,
  type ConfigPlugin,
  withAndroidManifest,
  withDangerousMod,
} from 'expo/config-plugins';

const NAME = 'network_security_config';

/** Lets the app speak http to a service that was configured so, and to nobody else. */
const withPlainHttp: ConfigPlugin<(string | undefined)[]> = (config, addresses) => {
  const hosts = addresses.flatMap((address) =>
    address && /^(http|ws):/.test(address) ? new URL(address).hostname : [],
  );
  if (hosts.length === 0) return config;
  const domains = [...new Set(hosts)].map(
    (host) => `<domain includeSubdomains="false">${host}</domain>`,
  );
  const rules = {
    main: `<base-config cleartextTrafficPermitted="false"/>
  <domain-config cleartextTrafficPermitted="true">${domains.join('')}</domain-config>`,
    // Development builds load their code over http from the machine that serves it.
    debug: '<base-config cleartextTrafficPermitted="true"/>',
    debugOptimized: '<base-config cleartextTrafficPermitted="true"/>',
  };
  const withRules = withDangerousMod(config, [
    'android',
    (mod) => {
      for (const [build, text] of Object.entries(rules)) {
        const folder = join(mod.modRequest.platformProjectRoot, 'app/src', build, 'res/xml');
        mkdirSync(folder, { recursive: true });
        writeFileSync(
          join(folder, `${NAME}.xml`),
          `<network-security-config>\n  ${text}\n</network-security-config>\n`,
        );
      }
      return mod;
    },
  ]);
  return withAndroidManifest(withRules, (mod) => {
    const application = AndroidConfig.Manifest.getMainApplicationOrThrow(mod.modResults);
    application.$['android:networkSecurityConfig'] = `@xml/${NAME}`;
    return mod;
  });
};

export default withPlainHttp;
