/** The orders of a busy shop, a week back and a week ahead. */
import { OrderMgr } from '@/domain/order/orderMgr';
import { ProductCatalog } from '@/domain/catalog/productCatalog';
import { momentOf, weekdayOf } from '../../days';
import { customer } from '../customers';
import { uid } from '../dish';
import { diceFor, guestOf, oneIn } from '../orders';
import type { Dice, PastOrder } from '../orders';
import { dayAfter } from '../week';
import { departments } from '../retail/kitchen';
import { products } from './products';

/** Dishes with the numbers of units that people order. */
const wishes: [number: number, ...quantities: number[]][] = [
  [201, 12, 20, 35, 60],
  [202, 4, 6, 10],
  [203, 4, 8],
  [204, 1, 2, 3],
  [205, 2, 4],
  [206, 6, 12, 18],
  [207, 8, 16],
  [301, 1, 2],
  [405, 1, 2, 4],
  [409, 2, 4, 6],
  [410, 1, 2],
  [411, 1],
  [411, 1],
  [412, 6, 12, 24],
  [413, 1],
  [501, 1],
  [502, 1, 2],
  [503, 1],
  [504, 1, 3],
  [505, 1, 2],
  [601, 1, 2],
];

const notes = [
  'To gæster er allergiske over for nødder.',
  'En af os tåler ikke gluten. Kan brødet ligge for sig?',
  'Min datter er allergisk over for æg. Er der æg i dressingen?',
  'Ingen skaldyr, tak: min far får nældefeber.',
  'Må vi låne fadene til mandag?',
  'Vi henter ved bagindgangen, bilen er stor.',
  'Skriv gerne navnet på kassen.',
];

const questions: [question: string, answer: string][] = [
  ['Er der lys med til kagen, eller skal jeg selv købe dem?', 'Vi lægger et lys i æsken, så du har det hele samlet.'],
  ['Kan jeg komme en halv time senere?', 'Ja, maden står klar på køl. Vi ses!'],
  ['Vi er blevet to mere. Kan I nå det?', 'Det når vi. Du betaler forskellen, når du henter.'],
  ['Hvor længe kan salaten holde sig?', 'Til i morgen aften, hvis den står koldt.'],
];

const guest = guestOf(products);
const manager = OrderMgr(new ProductCatalog({ products: structuredClone(products), categories: [], departments }), {
  generation: 1,
});

type State = 'confirmed' | 'pending' | 'late' | 'rejected' | 'deleted';

/** The closer the day, the more is settled. */
function stateOf(day: string, today: string, dice: Dice): State {
  const chance = dice(100);
  if (chance < 4) return 'deleted';
  if (chance < 10) return 'rejected';
  if (day < today) return chance < 12 ? 'late' : 'confirmed';
  if (day === today) return chance < 16 ? 'late' : chance < 28 ? 'pending' : 'confirmed';
  return chance < 18 ? 'late' : chance < 55 ? 'pending' : 'confirmed';
}

function orderOf(day: string, number: number, now: Date, today: string): PastOrder {
  const dice = diceFor(`${day}/${number}`);
  const state = stateOf(day, today, dice);
  const pickupTime = `${String(8 + dice(12)).padStart(2, '0')}:${dice(2) ? '00' : '30'}`;
  const pickup = momentOf(day, pickupTime).getTime();
  const left = pickup - now.getTime();
  const hour = 3_600_000;
  // An order is late once a quarter of the time that the shop had for its answer has passed.
  const sent =
    state === 'pending' && left > hour
      ? now.getTime() - dice(Math.min(left / 5, 20 * hour))
      : Math.min(pickup - (96 + dice(200)) * hour, now.getTime() - hour);
  const createdAt = new Date(sent).toISOString();
  const answeredAt = new Date(Math.min(sent + 20 * 60_000, now.getTime())).toISOString();

  const productSelections = Array.from({ length: 1 + dice(3) }, () => {
    const [dish, ...quantities] = oneIn(wishes, dice);
    return guest(dish, oneIn(quantities, dice), dice);
  });
  const inDepartments = manager.getOrderDepartmentIds(productSelections);
  const specialNotes = dice(4) ? '' : oneIn(notes, dice);
  const [question, answer] = oneIn(questions, dice);
  const talk = dice(7) ? 0 : 1 + dice(2);
  const by = { employeeName: 'Karen Holm', employeeId: '4711' };
  const comment = 'Vi har desværre udsolgt af en eller flere af de bestilte varer.';
  return {
    tenantId: 3,
    shopId: uid(1),
    status: state === 'confirmed' || state === 'deleted' ? 'confirmed' : state === 'rejected' ? 'rejected' : 'pending',
    pickupDate: day,
    pickupTime,
    customerDetails: customer(dice(2000)),
    productSelections,
    specialNotes,
    userConsent: specialNotes !== '',
    orderOptions: { mustBeHeated: manager.hasHeatableProduct(productSelections) && dice(2) === 1 },
    isPrepaid: dice(10) < 7,
    createdAt,
    messages: [
      { sentBy: 'customer' as const, message: question, createdAt },
      { sentBy: 'manager' as const, message: answer, createdAt: answeredAt },
    ].slice(0, talk),
    confirmedBy:
      state === 'confirmed' ? inDepartments : state === 'pending' ? inDepartments.slice(0, dice(2)) : undefined,
    ...(state === 'rejected' && { rejectData: { ...by, comment } }),
    ...(state === 'deleted' && {
      deletedAt: createdAt,
      deleteData: { ...by, comment: 'Kunden har selv ønsket at afbestille.', customerContacted: true },
    }),
  };
}

export function orders(now: Date, today: string): PastOrder[] {
  return Array.from({ length: 15 }, (_, index) => dayAfter(today, index - 7))
    .flatMap((day) => {
      const isWeekend = weekdayOf(day) > 5;
      const count = (isWeekend ? 45 : 30) + diceFor(day)(15);
      return Array.from({ length: count }, (_, number) => orderOf(day, number, now, today));
    })
    .sort((one, other) => (one.createdAt! < other.createdAt! ? -1 : 1));
}
