/*
 * Follows a new language through the API, from a refused first attempt to being offered with its
 * own texts, and checks that the supplied texts have no gaps. The first test runs in order on one
 * server, and each step relies on what the one before stored. Its requests share one `headers`
 * object, which gets the token halfway: what is sent before that is unsigned.
 */
import { expect, it } from 'vitest';
import { defaultSettings } from '../settings';
import { createServer } from '../app';
import { readTexts } from '../texts';

it('keeps a new language, off until staff offer it, with the texts that they give it', async () => {
  const server = await createServer();
  const headers: Record<string, string> = { 'x-tenant-id': '1' };
  const ask = async (method: 'GET' | 'PATCH' | 'POST' | 'PUT', url: string, payload?: object) => {
    // `inject` hands the request to the server directly, so no port is opened.
    const answer = await server.inject({ method, url: `/api${url}`, headers, payload });
    return { status: answer.statusCode, body: answer.json<Record<string, unknown>>() };
  };
  const german = { languageCode: 'de', language: 'Deutsch', isDisabled: true };
  // Sent before signing in, so it must be refused and store nothing; otherwise the first signed
  // POST would meet 409.
  expect((await ask('POST', '/localization/', { ...german, data: {} })).status).toBe(401);

  const credentials = { strategy: 'local', shopNumber: '1_1', password: defaultSettings.demoPassword };
  const { body } = await ask('POST', '/authentication', credentials);
  // From here on each call of `ask` is made as staff.
  headers['authorization'] = String(body['accessToken']);
  expect((await ask('POST', '/localization/', { ...german, data: { greeting: 'Guten Tag' } })).status).toBe(200);
  // The language code is taken now, even with other texts.
  expect((await ask('POST', '/localization/', { ...german, data: {} })).status).toBe(409);
  // PUT writes the texts, PATCH the language's entry in the list; the two are checked apart below.
  await ask('PUT', '/localization/de', { greeting: 'Moin' });
  await ask('PATCH', '/localization/de', { language: 'Deutsch', isDisabled: false });
  // Here nobody has translated it yet; in the brand's own language it says again what it said at first.
  const emptied = { admin: { adminLogin: { password: '', clear: ' ' } } };
  // Both languages get the same body, so a difference in what is read back comes from the language
  // alone.
  for (const code of ['de', 'en']) await ask('PUT', `/localization/${code}`, { ...emptied, greeting: 'Moin' });
  expect((await ask('GET', '/localization/de')).body).toMatchObject(emptied);
  expect((await ask('GET', '/localization/en')).body).toMatchObject({
    greeting: 'Moin',
    admin: { adminLogin: { password: 'Password', clear: 'Clear the fields' } },
  });
  // The entry shows the change made by PATCH and is not touched by the texts written since.
  expect((await ask('GET', '/localization/')).body).toContainEqual({ ...german, isDisabled: false });
  expect((await ask('GET', '/localization/de')).body).toMatchObject({ greeting: 'Moin' });
  await server.close();
});

it('comes with no empty text, which staff would read as one that is missing', () => {
  // As JSON, an empty text under a key at any depth reads `:""`. Quotes inside a text are escaped,
  // so they do not set this off.
  expect(JSON.stringify([readTexts('da'), readTexts('en')])).not.toContain(':""');
});
