export interface ContactPhone {
  label: string;
  value: string;
}

export interface ContactDetail {
  id: string;
  displayName: string;
  firstName: string;
  lastName: string;
  organizationName: string;
  imageUri?: string;
  thumbnailUri?: string;
  /** In the contact's own order: the first is its main number. */
  phones: ContactPhone[];
}

export interface MinimalContact {
  id: string;
  phoneNumbers: string[];
  phoneNumberLabels: Record<string, string>;
}

export interface ContactMatch {
  id: string;
  displayName: string;
  phoneNumbers: string[];
}

export interface DialerContactSuggestion {
  contact: { id: string; displayName: string };
  phoneNumber: string;
  e164Number?: string;
  formattedNumber: string;
}

export interface RankedContact {
  id: string;
  displayName: string;
  firstName: string;
  lastName: string;
  initials: string;
  phoneNumbers: string[];
  /** 6 and more: close to the user; 0 and less: nothing speaks for the contact. */
  score: number;
}

export interface RankingUser {
  firstName?: string;
  lastName?: string;
  personalNumber?: string;
  quendoNumber?: string;
}

/** The phone's address book, its contact forms and its phone-number rules. */
export interface ContactsModule {
  /** Two letters, or empty when the phone has none: callers then take "US". */
  readonly deviceRegionCode: string;

  formatE164(number: string, region: string): string | null;
  formatNational(number: string, region: string): string;
  formatInternational(number: string, region: string): string;
  formatForDisplay(number: string, region: string): string;
  /** Keeps every dialable character in its order and adds separators alone. */
  formatAsYouType(text: string, region: string): string;
  isValid(number: string, region: string): boolean;
  getRegionCode(number: string, region: string): string | null;
  /** The calling code without its "+". */
  getCountryCode(number: string, region: string): string | null;

  lookupByPhone(number: string): Promise<ContactMatch | null>;
  getContactDetail(id: string): Promise<ContactDetail | null>;
  getMinimalContactsByIds(ids: string[]): Promise<MinimalContact[]>;
  addPhoneNumberToContact(id: string, number: string): Promise<boolean>;

  /** The forms resolve once they are closed and reject when they cannot be shown. */
  presentCreateForm(): Promise<void>;
  presentCreateFormWithPhone(number: string): Promise<void>;
  presentEditForm(id: string): Promise<void>;

  getRankedContacts(user: RankingUser, limit: number): Promise<RankedContact[]>;
  getDialerContactSuggestions(
    input: string,
    region: string,
    limit: number,
  ): Promise<DialerContactSuggestion[]>;
  warmDialerContactSuggestions(region: string): Promise<void>;
  invalidateDialerContactSuggestions(): void;
}
