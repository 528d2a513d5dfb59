namespace Client;

/// <summary>The kinds of body: the column "group" of the mail table.</summary>
public enum MailGroup
{
    Plain = 1,
    Battle = 2,
    Gathering = 3,
    Discovery = 4,
    Appointment = 5,
    Invitation = 6,
    Territory = 7,
    Donors = 8,
    Research = 10,
    Caravan = 11,
    BoardMessage = 12,
    Letter = 13,
    SentLetter = 14,
    Capture = 15,
    Scouting = 16,
    Scouted = 17,
    Absentees = 18,
    Hunt = 19,
    Marker = 20,
    ScoutFailed = 21,
    ScoutRepelled = 22,
}
