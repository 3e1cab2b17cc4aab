import vue from '@vitejs/plugin-vue';
import { relative } from 'node:path';
import { fileURLToPath } from 'node:url';
import { build } from 'vite';
import type { HtmlTagDescriptor, Plugin, Rolldown } from 'vite';
import vuetify from 'vite-plugin-vuetify';
import { defineConfig } from 'vitest/config';
import { firstPage } from './scripts/firstPage.mjs';

const server = `http://localhost:${process.env['PORT'] ?? 8080}`;

/** The page's own script, which must have run before anything else is fetched: so it stands in the page itself. */
async function startUpScript(): Promise<string> {
  const built = (await build({
    configFile: false,
    logLevel: 'warn',
    publicDir: false,
    build: {
      write: false,
      lib: { entry: 'src/hosting/main.ts', formats: ['iife'], name: 'hostingPage' },
    },
  })) as Rolldown.RolldownOutput[];
  return built[0]!.output[0].code.replaceAll('</script', '<\\/script');
}

/** Elements that a deployment asks for: the phone app's shell, search engines' proofs, the app's own links. */
function deploymentTags(env: Record<string, string | undefined>): HtmlTagDescriptor[] {
  const shell = env['VITE_PHONE_BRIDGE_SCRIPT'];
  const appLink = env['VITE_APP_INDEXING_LINK'];
  const proofs = env['VITE_SITE_VERIFICATIONS']?.split(',') ?? [];
  const tags: HtmlTagDescriptor[] = [
    ...proofs.map((content) => ({ tag: 'meta', attrs: { name: 'google-site-verification', content: content.trim() } })),
    ...(appLink ? [{ tag: 'link', attrs: { rel: 'alternate', href: appLink } }] : []),
    ...(shell ? [{ tag: 'script', attrs: { src: shell } }] : []),
  ];
  return tags.map((tag) => ({ ...tag, injectTo: 'head' }));
}

function hostingPage(): Plugin {
  let env: Record<string, string | undefined>;
  return {
    name: 'hosting-page',
    configResolved: (config) => void (env = config.env),
    transformIndexHtml: async () => [
      ...deploymentTags(env),
      { tag: 'script', children: await startUpScript(), injectTo: 'body-prepend' },
    ],
  };
}

/** Lists which sources each script holds, for `scripts/size.mjs`: the manifest names no source of a shared script. */
const contents = (): Plugin => ({
  name: 'contents',
  generateBundle(_options, bundle) {
    const scripts = Object.values(bundle).flatMap((file) => (file.type === 'chunk' ? [file] : []));
    const sources = scripts.map(({ fileName, moduleIds }) => [fileName, moduleIds.map((id) => relative('.', id))]);
    this.emitFile({
      type: 'asset',
      fileName: '.vite/sources.json',
      source: JSON.stringify(Object.fromEntries(sources)),
    });
  },
});

/** Whether a module is one of these or imported by one, whatever stands between. */
function isPartOf(roots: string[]) {
  const known = new Map<string, boolean>();
  return function isPart(id: string, graph: Rolldown.ChunkingContext): boolean {
    if (!known.has(id)) {
      known.set(id, false);
      const importers = graph.getModuleInfo(id)?.importers ?? [];
      known.set(id, roots.some((root) => id.endsWith(root)) || importers.some((importer) => isPart(importer, graph)));
    }
    return known.get(id)!;
  };
}

/**
 * The first page of a phone shop would come in thirty scripts, which compress far better as two: what every template
 * needs, and the rest. The start-up script stays alone, to report what fails after it.
 */
function firstPageScripts(): Rolldown.CodeSplittingGroup {
  const isFirstPage = isPartOf(firstPage);
  const isStartUp = isPartOf(['src/main.ts']);
  return {
    debugName: 'first page',
    name(id, graph) {
      if (!isFirstPage(id, graph) || isStartUp(id, graph)) return null;
      return /ShopComponents|routes|styles.gt2/.test(id) ? 'gt2' : 'start';
    },
    includeDependenciesRecursively: false,
  };
}

const speedTests = ['e2e/speed.*.test.ts'];

export default defineConfig({
  plugins: [
    // Picture addresses such as /images/… belong to the server: the build leaves them as they are.
    vue({ template: { transformAssetUrls: { includeAbsolute: false } } }),
    vuetify(),
    hostingPage(),
    contents(),
  ],
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  // Every component of ours uses `setup`.
  define: { __VUE_OPTIONS_API__: false },
  build: {
    manifest: true,
    modulePreload: { polyfill: false },
    rolldownOptions: {
      optimization: { inlineConst: { mode: 'all' } },
      output: { codeSplitting: { groups: [firstPageScripts()] } },
    },
  },
  server: { proxy: { '/api': server, '/images': server } },
  test: {
    projects: [
      {
        extends: true,
        test: {
          name: 'client',
          environment: 'jsdom',
          include: ['src/**/*.test.ts'],
          setupFiles: ['vitest.setup.ts'],
          server: { deps: { inline: ['vuetify'] } },
        },
      },
      { extends: true, test: { name: 'server', include: ['server/**/*.test.ts'] } },
      {
        extends: true,
        // A few browsers at a time: more of them only wait for each other.
        test: { name: 'e2e', include: ['e2e/**/*.test.ts'], exclude: speedTests, testTimeout: 60_000, maxWorkers: 4 },
      },
      // Each with the machine to itself, or it measures its neighbours.
      { extends: true, test: { name: 'speed', include: speedTests, testTimeout: 60_000, maxWorkers: 1 } },
    ],
  },
});
