/** The time zones offered for a shop: the canonical zones of the IANA database, release 2020, in its order. */
const zonesByRegion: readonly (readonly [region: string, names: string])[] = [
  ['Africa', 'Algiers'],
  ['Atlantic', 'Cape_Verde'],
  ['Africa', 'Ndjamena Abidjan Cairo Accra Bissau Nairobi Monrovia Tripoli'],
  ['Indian', 'Mauritius'],
  ['Africa', 'Casablanca El_Aaiun Maputo Windhoek Lagos'],
  ['Indian', 'Reunion'],
  ['Africa', 'Sao_Tome'],
  ['Indian', 'Mahe'],
  ['Africa', 'Johannesburg Khartoum Juba Tunis'],
  ['Antarctica', 'Casey Davis Mawson'],
  ['Indian', 'Kerguelen'],
  ['Antarctica', 'DumontDUrville Syowa Troll Vostok Rothera'],
  ['Asia', 'Kabul Yerevan Baku Dhaka Thimphu'],
  ['Indian', 'Chagos'],
  [
    'Asia',
    `Brunei Yangon Shanghai Urumqi Hong_Kong Taipei Macau Nicosia Famagusta Tbilisi Dili Kolkata Jakarta Pontianak
    Makassar Jayapura Tehran Baghdad Jerusalem Tokyo Amman Almaty Qyzylorda Qostanay Aqtobe Aqtau Atyrau Oral
    Bishkek Seoul Pyongyang Beirut Kuala_Lumpur Kuching`,
  ],
  ['Indian', 'Maldives'],
  [
    'Asia',
    `Hovd Ulaanbaatar Choibalsan Kathmandu Karachi Gaza Hebron Manila Qatar Riyadh Singapore Colombo Damascus
    Dushanbe Bangkok Ashgabat Dubai Samarkand Tashkent Ho_Chi_Minh`,
  ],
  ['Australia', 'Darwin Perth Eucla Brisbane Lindeman Adelaide Hobart Melbourne Sydney Broken_Hill Lord_Howe'],
  ['Antarctica', 'Macquarie'],
  ['Indian', 'Christmas Cocos'],
  [
    'Pacific',
    `Fiji Gambier Marquesas Tahiti Guam Tarawa Enderbury Kiritimati Majuro Kwajalein Chuuk Pohnpei Kosrae Nauru
    Noumea Auckland Chatham Rarotonga Niue Norfolk Palau Port_Moresby Bougainville Pitcairn Pago_Pago Apia
    Guadalcanal Fakaofo Tongatapu Funafuti Wake Efate Wallis`,
  ],
  [
    'Etc',
    `GMT UTC GMT-14 GMT-13 GMT-12 GMT-11 GMT-10 GMT-9 GMT-8 GMT-7 GMT-6 GMT-5 GMT-4 GMT-3 GMT-2 GMT-1 GMT+1 GMT+2
    GMT+3 GMT+4 GMT+5 GMT+6 GMT+7 GMT+8 GMT+9 GMT+10 GMT+11 GMT+12`,
  ],
  ['Europe', 'London Dublin'],
  ['', 'WET CET MET EET'],
  ['Europe', 'Tirane Andorra Vienna Minsk Brussels Sofia Prague Copenhagen'],
  ['Atlantic', 'Faroe'],
  ['America', 'Danmarkshavn Scoresbysund Nuuk Thule'],
  ['Europe', 'Tallinn Helsinki Paris Berlin Gibraltar Athens Budapest'],
  ['Atlantic', 'Reykjavik'],
  ['Europe', 'Rome Riga Vilnius Luxembourg Malta Chisinau Monaco Amsterdam Oslo Warsaw Lisbon'],
  ['Atlantic', 'Azores Madeira'],
  ['Europe', 'Bucharest Kaliningrad Moscow Simferopol Astrakhan Volgograd Saratov Kirov Samara Ulyanovsk'],
  [
    'Asia',
    `Yekaterinburg Omsk Barnaul Novosibirsk Tomsk Novokuznetsk Krasnoyarsk Irkutsk Chita Yakutsk Vladivostok
    Khandyga Sakhalin Magadan Srednekolymsk Ust-Nera Kamchatka Anadyr`,
  ],
  ['Europe', 'Belgrade Madrid'],
  ['Africa', 'Ceuta'],
  ['Atlantic', 'Canary'],
  ['Europe', 'Stockholm Zurich Istanbul Kiev Uzhgorod Zaporozhye'],
  ['', 'Factory EST MST HST EST5EDT CST6CDT MST7MDT PST8PDT'],
  [
    'America',
    `New_York Chicago North_Dakota/Center North_Dakota/New_Salem North_Dakota/Beulah Denver Los_Angeles Juneau
    Sitka Metlakatla Yakutat Anchorage Nome Adak`,
  ],
  ['Pacific', 'Honolulu'],
  [
    'America',
    `Phoenix Boise Indiana/Indianapolis Indiana/Marengo Indiana/Vincennes Indiana/Tell_City Indiana/Petersburg
    Indiana/Knox Indiana/Winamac Indiana/Vevay Kentucky/Louisville Kentucky/Monticello Detroit Menominee St_Johns
    Goose_Bay Halifax Glace_Bay Moncton Blanc-Sablon Toronto Thunder_Bay Nipigon Rainy_River Atikokan Winnipeg
    Regina Swift_Current Edmonton Vancouver Dawson_Creek Fort_Nelson Creston Pangnirtung Iqaluit Resolute
    Rankin_Inlet Cambridge_Bay Yellowknife Inuvik Whitehorse Dawson Cancun Merida Matamoros Monterrey Mexico_City
    Ojinaga Chihuahua Hermosillo Mazatlan Bahia_Banderas Tijuana Nassau Barbados Belize`,
  ],
  ['Atlantic', 'Bermuda'],
  [
    'America',
    `Costa_Rica Havana Santo_Domingo El_Salvador Guatemala Port-au-Prince Tegucigalpa Jamaica Martinique Managua
    Panama Puerto_Rico Miquelon Grand_Turk Argentina/Buenos_Aires Argentina/Cordoba Argentina/Salta
    Argentina/Tucuman Argentina/La_Rioja Argentina/San_Juan Argentina/Jujuy Argentina/Catamarca Argentina/Mendoza
    Argentina/San_Luis Argentina/Rio_Gallegos Argentina/Ushuaia La_Paz Noronha Belem Santarem Fortaleza Recife
    Araguaina Maceio Bahia Sao_Paulo Campo_Grande Cuiaba Porto_Velho Boa_Vista Manaus Eirunepe Rio_Branco Santiago
    Punta_Arenas`,
  ],
  ['Pacific', 'Easter'],
  ['Antarctica', 'Palmer'],
  ['America', 'Bogota Curacao Guayaquil'],
  ['Pacific', 'Galapagos'],
  ['Atlantic', 'Stanley'],
  ['America', 'Cayenne Guyana Asuncion Lima'],
  ['Atlantic', 'South_Georgia'],
  ['America', 'Paramaribo Port_of_Spain Montevideo Caracas'],
];

/**
 * Keeps the rows in their order, which is why a region such as Africa stands in several of them.
 * The split takes any run of white space, because the longer texts wrap over indented lines. A
 * space inside a name would tear it apart, hence the underscore in Cape_Verde, and a text must
 * neither begin nor end with a blank, which would add an entry like "Asia/". A name may bring a
 * slash of its own: Indiana/Knox under America becomes America/Indiana/Knox. An empty region
 * leaves the name bare, as for CET.
 */
export const timeZoneNames: readonly string[] = zonesByRegion.flatMap(([region, names]) =>
  names.split(/\s+/).map((name) => (region ? `${region}/${name}` : name)),
);

/**
 * Each call makes a new provider, but they all hand out the one array built when the module loads.
 * It is readonly to the type checker alone, so sorting it in place through a cast would reorder it
 * for everyone. The names aren't compared with the browser's own zone data: `resolveZone` answers
 * a name it can't find there with the device's present offset instead of failing. Signs in the Etc
 * names run against the usual sense: Etc/GMT-3 is three hours ahead of UTC, which `formatOffset`
 * would write as +03:00.
 */
export const timeZoneProvider = (): { getTimeZones(): readonly string[] } => ({ getTimeZones: () => timeZoneNames });
