/*
 * Turns one game event, a key with a text value, into calls for Facebook, AppsFlyer and Firebase,
 * each with its own event name, parameter names and ids. SendEvent chooses by key: a known key
 * goes to a helper that holds its mapping, and any other key goes out under its own name through
 * SendByChannel, the one path that looks at the channel argument. The ids come from m_tessivID and
 * m_characterID at the moment of sending, so both should be set before the events that need them.
 */
using System.Globalization;

namespace Client;

// Translates the game's events into each service's own names and parameters.
public sealed partial class ADService
{
    private const string Character = "character";

    private (string, string) Account => (ParamName.Tessiv_ID, m_tessivID);

    private (string, string) User => (ParamName.USER_ID, m_tessivID);

    /// <summary>
    /// The id pairs are built anew on each read, so an event carries the ids as they are when it is
    /// sent. The account is "tessiv_id" for Facebook and Firebase but "userid" for AppsFlyer, and
    /// the character is "char_id" except for Firebase, which gets "character".
    /// </summary>
    private (string, string)[] FacebookIds => [Account, (ParamName.CHAR_ID, m_characterID)];

    private (string, string)[] AppsFlyerIds => [User, (ParamName.CHAR_ID, m_characterID)];

    private (string, string)[] FirebaseIds => [Account, (Character, m_characterID)];

    public void SendEvent(string key, string value, Channel channel = Channel.All)
    {
        // Keys match as exact, case-sensitive text, so "purchases" is not the key "Purchases" and
        // would go to the default case.
        switch (key)
        {
            case EventName.JoinGroup:
                SendValue(value, (key, ParamName.VALUE), (key, ParamName.VALUE));
                SendFirebaseEvent(key, [("group_id", value), .. FirebaseIds]);
                break;
            case EventName.SpendVirtualCurrency:
                SendSpending(value);
                break;
            case EventName.EarnVirtualCurrency:
                SendEarning(value);
                break;
            case EventName.UnlockAchievement:
                SendValue(value, ("Unlocked Achievement", "fb_description"), ("unlock_achievement", "af_description"));
                SendFirebaseEvent("unlock_achievement", [("destination", value), .. FirebaseIds]);
                break;
            case EventName.LevelAchieved:
                SendValue(value, ("Achieve Level", "fb_level"), ("af_level_achieved", "af_level"));
                SendFirebaseEvent("level_up", [("level", value), .. FirebaseIds]);
                break;
            case EventName.CompletedTutorial:
                // The value goes to each service under a success parameter. Firebase gets that
                // pair alone, without the ids.
                SendValue(value, ("Complete Tutorial", "fb_success"), ("af_tutorial_completion", "af_success"));
                SendFirebaseEvent("tutorial_complete", ("success", value));
                break;
            case EventName.InitiatedCheckout:
                SendIds("fb_mobile_initiated_checkout", "af_initiated_checkout", "begin_checkout");
                break;
            case EventName.Purchased:
                SendPurchase(value);
                break;
            case EventName.Purchases099 or EventName.Purchases499 or EventName.Purchases999:
            case EventName.Purchases1999 or EventName.Purchases4999 or EventName.Purchases9999:
                // Here the key itself tells the price step, and the value is not sent.
                // "Purchases099" becomes "af_purchases099" for AppsFlyer and stays as it is for
                // the other two.
                SendIds(key, $"af_{key.ToLowerInvariant()}", key);
                break;
            default:
                SendByChannel(key, value, channel);
                break;
        }
    }

    /// <summary>
    /// "EUR|4.99" gives EUR and 4.99. Text without a separator, such as "4.99", is taken as an
    /// amount in USD. Parts after the second are ignored.
    /// </summary>
    private static (string Currency, string Amount) SplitCurrency(string value) =>
        value.Split('|') is [var currency, var amount, ..] ? (currency, amount) : ("USD", value);

    /// <summary>What is no number counts as 0.</summary>
    private static T Number<T>(string text) where T : struct, INumber<T> =>
        T.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : T.Zero;

    private void SendValue(string value, (string Event, string Parameter) facebook, (string Event, string Parameter) appsFlyer)
    {
        SendFacebookEvent(facebook.Event, [(facebook.Parameter, value), .. FacebookIds]);
        SendAppsFlyerEvent(appsFlyer.Event, [(appsFlyer.Parameter, value), .. AppsFlyerIds]);
    }

    private void SendIds(string facebook, string appsFlyer, string firebase)
    {
        SendFacebookEvent(facebook, FacebookIds);
        SendAppsFlyerEvent(appsFlyer, AppsFlyerIds);
        SendFirebaseEvent(firebase, FirebaseIds);
    }

    private void SendSpending(string value)
    {
        // Facebook takes the amount as the sum of the event, not as a parameter. Each service gets
        // its own form of it: a float here, the unchanged text for AppsFlyer and a long for
        // Firebase, which parses whole numbers, so "12" gives 12.
        SendFacebookEventBySum("Spend Credits", Number<float>(value), FacebookIds);
        SendAppsFlyerEvent("af_spent_credits", [(ParamName.VALUE, value), .. AppsFlyerIds]);
        SendFirebaseParameters("spend_virtual_currency", new()
        {
            ["item_name"] = "props",
            ["virtual_currency_name"] = "gems",
            ["currency"] = "USD",
            [ParamName.VALUE] = Number<long>(value),
            [ParamName.Tessiv_ID] = m_tessivID,
            [Character] = m_characterID,
        });
    }

    private void SendEarning(string value)
    {
        const string Name = EventName.EarnVirtualCurrency;
        var (currency, amount) = SplitCurrency(value);
        // Facebook and AppsFlyer get the text as it came, including a currency prefix such as
        // "EUR|". The split parts are for Firebase.
        SendValue(value, (Name, ParamName.VALUE), (Name, ParamName.VALUE));
        // Rounding is done in decimal, where a tie is exact, and goes to the even digit: "2.345"
        // becomes 2.34 and "2.355" becomes 2.36. The conversion to double comes last, because
        // Firebase takes doubles and not decimals.
        SendFirebaseParameters(Name, new()
        {
            ["virtual_currency_name"] = "gems",
            ["currency"] = currency,
            [ParamName.VALUE] = (double)decimal.Round(Number<decimal>(amount), 2, MidpointRounding.ToEven),
            [ParamName.Tessiv_ID] = m_tessivID,
            [Character] = m_characterID,
        });
    }

    private void SendPurchase(string value)
    {
        var (currency, amount) = SplitCurrency(value);
        Log.Info($"Purchased:{currency}{amount}");
        // A purchase goes to AppsFlyer and Firebase but not to Facebook. The amount stays text and
        // is not checked to be a number.
        SendAppsFlyerEvent("af_purchase", [("af_price", amount), (ParamName.Currency, currency), .. AppsFlyerIds]);
        SendFirebaseEvent(EventName.Purchased, [("price", amount), (ParamName.Currency, currency), .. FirebaseIds]);
    }

    private void SendByChannel(string key, string value, Channel channel)
    {
        var first = (ParamName.VALUE, value);
        // The channel must equal one service or All. A combination such as Facebook | Firebase,
        // which is 5, equals none of the tested values and sends nothing, and so does None.
        if (channel is Channel.Facebook or Channel.All)
            SendFacebookEvent(key, [first, .. FacebookIds]);
        if (channel is Channel.Appsflyer or Channel.All)
            SendAppsFlyerEvent(key, [first, .. AppsFlyerIds]);
        // For Firebase, the start of the tutorial carries the character but not the account.
        if (channel is Channel.Firebase or Channel.All)
            SendFirebaseEvent(key, key == EventName.TutorialBegin ? [first, (Character, m_characterID)] : [first, .. FirebaseIds]);
    }

    /// <summary>The keys that have a mapping of their own.</summary>
    public static class EventName
    {
        /// <summary>
        /// SendEvent compares its key with these texts. Some of them, such as this one, are also
        /// sent as event names, so changing one both breaks callers that pass the old text and
        /// renames the event at the services.
        /// </summary>
        public const string JoinGroup = "join_group";
        public const string SpendVirtualCurrency = "Spent Credits";
        public const string EarnVirtualCurrency = "earn_virtual_currency";
        public const string UnlockAchievement = "Achievements Unlocked";
        public const string LevelAchieved = "Levels Achieved";
        public const string CompletedTutorial = "Tutorials Completed";
        public const string InitiatedCheckout = "Initiated Checkout";
        public const string Purchased = "Purchases";
        public const string Purchases099 = "Purchases099";
        public const string Purchases499 = "Purchases499";
        public const string Purchases999 = "Purchases999";
        public const string Purchases1999 = "Purchases1999";
        public const string Purchases4999 = "Purchases4999";
        public const string Purchases9999 = "Purchases9999";
        public const string TutorialBegin = "tutorial_begin";
    }

    /// <summary>The parameters that several events share.</summary>
    public static class ParamName
    {
        public const string Tessiv_ID = "tessiv_id";
        public const string USER_ID = "userid";
        public const string CHAR_ID = "char_id";
        public const string VALUE = "value";
        public const string METHO = "method";
        public const string Currency = "Currency";
        public const string GA4F_AIID = "ga4f_aiid";
    }
}
