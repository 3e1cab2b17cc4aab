/** What staff may rely on wherever they edit records: nothing typed is lost, nothing is sent twice or deleted by mistake. */
import type { Locator, Page, Route } from 'playwright-core';
import { expect } from 'vitest';
import { seriousFindings } from './application';
import { button, pressAndRead } from './roads';
import { applicationOn } from './screens';
import { expireSignIn, signInAgain } from './staff';

export interface RecordPage {
  /** Under "/admin/". */
  address: string;
  /** Of Brixo, where nothing is said. */
  staff?: { tenantId: number; shopNumber: string };
  /** A record of the sample data, as the list names it. */
  record: string;
  /** Finds that record and hides this one. */
  search?: { text: string; hidden: string };
  /** Opens the record for editing, where that isn't the edit button of its row. */
  edit?: (page: Page) => Promise<void>;
  /** A field of the form by its label, and two things that may be typed there: the list must still name the record so. */
  field: string;
  texts: [string, string];
  /** What the button says that stores the form. */
  save?: string;
  /** The form stays after a save; its button then waits for the next change. */
  staysOpen?: boolean;
  /** What the page says when a save has failed. */
  failure?: string;
  /** Where a save is sent. */
  resource: string;
  /** Records can be deleted from their row. */
  deletes?: boolean;
}

const rowOf = (page: Page, text: string): Locator => page.getByRole('row').filter({ hasText: text });
const editRow = (page: Page, record: string) => button(rowOf(page, record), /^Redigér/).click();
/** What the page asks, over whatever else is open. */
const question = (page: Page): Locator => page.getByRole('dialog').last();

export async function checkRecordPage(page: Page, checked: RecordPage): Promise<void> {
  const { address, record, search, field, texts, save = 'Gem', resource, deletes } = checked;
  const { failure = 'Det lykkedes ikke. Prøv igen.' } = checked;
  const edit = async () => {
    await (checked.edit?.(page) ?? editRow(page, record));
    await typed().waitFor();
  };
  const typed = () => page.getByLabel(field, { exact: true }).last();
  const saveButton = () => button(page, save).last();
  const running = await applicationOn(page);
  const listed = page.getByText(record).first();

  await listed.waitFor();
  if (search) {
    const field = page.locator('.search-field input').first();
    await field.fill(search.text);
    await page.getByText(search.hidden).first().waitFor({ state: 'hidden' });
    expect(await listed.isVisible(), 'the search finds the record').toBe(true);
    await field.fill('');
  }

  // Another page would lose what was typed: the page asks, and staying keeps it.
  await edit();
  // The inside of the JSON editor is its makers'.
  const findings = (await seriousFindings(page)).filter((finding) => !finding.includes('.jse-'));
  expect(findings, 'everybody can use the form').toEqual([]);
  await typed().fill(texts[0]);
  await running.evaluate(({ $router }) => void $router.push('/admin/orders'));
  await button(question(page), 'Bliv her').click();
  expect(page.url(), 'staying stays').toContain(address);
  expect(await typed().inputValue(), 'staying keeps the text').toBe(texts[0]);

  // A failed save says so and keeps everything; then two quick presses send one request, after a new sign-in.
  const saves: string[] = [];
  let fails = true;
  const answer = async (route: Route) => {
    const isSave = ['PUT', 'POST', 'PATCH'].includes(route.request().method());
    if (!isSave) return route.continue();
    if (fails) return route.fulfill({ status: 500, json: {} });
    saves.push(route.request().method());
    await new Promise((resolve) => setTimeout(resolve, 300));
    return route.continue();
  };
  await page.route(`**/api${resource}**`, answer);
  await pressAndRead(saveButton(), failure);
  expect(await typed().inputValue(), 'a failed save keeps the text').toBe(texts[0]);
  fails = false;
  await typed().fill(texts[1]);
  await expireSignIn(page);
  await saveButton().dblclick();
  await signInAgain(page);
  if (checked.staysOpen) await page.getByRole('button', { name: save, disabled: true }).waitFor();
  else await saveButton().waitFor({ state: 'hidden' });
  expect(saves, 'a double press saves once').toHaveLength(1);
  await page.unroute(`**/api${resource}**`, answer);

  await edit();
  expect(await typed().inputValue(), 'what was saved is there').toBe(texts[1]);
  await page.keyboard.press('Escape');

  if (!deletes) return;
  // Who uses the keyboard goes on where they were.
  await rowOf(page, record).locator('button:focus').waitFor();
  const remove = () => button(rowOf(page, record), /^Slet/).click();
  await remove();
  await button(question(page), 'Annuller').click();
  expect(await rowOf(page, record).count(), 'a no deletes nothing').toBe(1);
  await remove();
  await button(question(page), 'Slet').click();
  await rowOf(page, record).waitFor({ state: 'detached' });
}
