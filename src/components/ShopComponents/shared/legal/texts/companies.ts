/**
 * With whom customers make their agreements: the companies behind the restaurants, as the legal texts name them. These
 * are examples, whose numbers fail their check digit so that no real company has them: brands name their own.
 */
interface Company {
  name: string;
  registration: string;
  street: string;
  town: string;
  telephone: string;
}

export const vorlenCompany: Company = {
  name: 'Vorlen Danmark A/S',
  registration: 'CVR-nr. 12 34 56 81',
  street: 'Kajgade 4',
  town: '8000 Aarhus C',
  telephone: '12 34 56 78',
};

export const brixoCompany: Company = {
  name: 'Brixo Danmark A/S',
  registration: 'CVR-nr. 12 34 56 83',
  street: 'Kajgade 6',
  town: '8000 Aarhus C',
  telephone: '12 34 56 76',
};

/** Vorlen's restaurants that are run by companies of their own, with the numbers of these. */
export const independentRestaurants: Readonly<Record<string, string>> = {
  Esbjerg: '12 34 57 01',
  Fredericia: '12 34 57 02',
  Haderslev: '12 34 57 03',
  Herning: '12 34 57 14',
  Hillerød: '12 34 57 05',
  Holbæk: '12 34 57 06',
  Horsens: '12 34 57 07',
  'Kolding Storcenter': '12 34 57 08',
  Næstved: '12 34 57 09',
  Randers: '12 34 57 10',
  Ringkøbing: '12 34 57 11',
  Svendborg: '12 34 57 15',
  Viborg: '12 34 57 13',
};
