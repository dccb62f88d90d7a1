import type { AddressBookContact } from "./address-book";
import type { ContactPhone } from "./contract";

const mobile = (value: string): ContactPhone => ({ label: "Mobile", value });
const home = (value: string): ContactPhone => ({ label: "Home", value });
const work = (value: string): ContactPhone => ({ label: "Work", value });

type Row = [firstName: string, lastName: string, organizationName: string, phones: ContactPhone[]];

const starred = new Set(["Mom", "Maya"]);

/** Numbers are of the ranges set aside for fiction, written as people write them. */
const rows: Row[] = [
  ["Mom", "", "", [mobile("(917) 555-0112"), home("(718) 555-0113")]],
  ["Maya", "Torres", "", [mobile("+1 917-555-0142"), work("(212) 555-0143")]],
  ["Adam", "Whitfield", "", [mobile("(646) 555-0119")]],
  ["Alice", "Nguyen", "Harbor Street Clinic", [work("(212) 555-0164"), mobile("(347) 555-0165")]],
  ["Amir", "Haddad", "", [mobile("(415) 555-0121")]],
  ["Beatriz", "Colón", "", [mobile("+1 787-234-0155")]],
  ["Ben", "Okafor", "Okafor & Sons Roofing", [work("(718) 555-0177"), mobile("(917) 555-0178")]],
  ["Carol", "Jensen", "", [home("(206) 555-0133")]],
  ["Daniel", "Kim", "", [mobile("(213) 555-0108"), work("(213) 555-0109"), home("(310) 555-0110")]],
  ["Diane", "Marchetti", "", [mobile("(312) 555-0182")]],
  ["Elena", "Petrova", "", [mobile("(646) 555-0151")]],
  ["Frank", "O’Neill", "", [home("(617) 555-0127")]],
  ["Grace", "Abernathy-Montgomery", "Riverside Community Library", [work("(503) 555-0145")]],
  ["Hugo", "Lindqvist", "", [mobile("(612) 555-0116")]],
  ["Imani", "Brooks", "", [mobile("(404) 555-0138")]],
  ["Jack", "Sullivan", "", [mobile("(857) 555-0101")]],
  ["Jasmine", "Patel", "Patel Family Dentistry", [work("(732) 555-0159"), mobile("(732) 555-0160")]],
  ["Leo", "", "", [mobile("(929) 555-0124")]],
  ["Lucy", "Tran", "", [mobile("(408) 555-0171")]],
  ["Marcus", "Bell", "", [mobile("(416) 555-0188")]],
  ["Nora", "Fitzgerald", "", [home("+44 20 7946 0321")]],
  ["Oliver", "Grant", "", [mobile("(720) 555-0136")]],
  ["Priya", "Raman", "", [mobile("(512) 555-0147"), work("(512) 555-0148")]],
  ["Rosa", "Delgado", "", [mobile("(305) 555-0129")]],
  ["Samuel", "Weiss", "", [mobile("(216) 555-0192")]],
  ["Tessa", "Huang", "", [mobile("(628) 555-0103")]],
  ["Uncle", "Ray", "", [home("(601) 555-0114")]],
  ["Vivian", "Cole", "", [mobile("(919) 555-0156")]],
  ["Walter", "Novak", "", [home("(414) 555-0131")]],
  ["Yusuf", "Demir", "", [mobile("(201) 555-0174")]],
  ["Zoe", "Campbell", "", [mobile("(303) 555-0185")]],
  ["", "", "Corner Pharmacy", [work("(718) 555-0199")]],
  ["", "", "Greenpoint Taxi", [work("(718) 555-0150")]],
];

export const SAMPLE_CONTACTS: AddressBookContact[] = rows.map(
  ([firstName, lastName, organizationName, phones], index) => ({
    id: `c${index + 1}`,
    firstName,
    lastName,
    organizationName,
    phones,
    starred: starred.has(firstName),
  }),
);
