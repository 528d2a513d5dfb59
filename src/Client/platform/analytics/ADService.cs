/*
 * Receives the game's events and passes them to the tracking services under the names each one
 * expects. Init tags the game and starts the services, OnFetchTessivID supplies the account and
 * triggers the events of a login, and SetCharacterID supplies the character. SendEvent maps a key
 * and its text value by a switch, with SendByChannel for keys that have no mapping. Ids and
 * connections live in one TrackingServices object, which LoginEvents shares, and which drops
 * events as long as the account id is empty.
 */
using System.Globalization;

namespace Client;

/// <summary>Hands the game's events to the three tracking services, translated into the names and parameters of each.</summary>
public sealed class ADService : Module, IADService
{
    internal const string Character = "character";

    /// <summary>
    /// The same object is given to m_logins, so an account id set here is at once the one that the
    /// login events carry. Two objects would leave the login events without an account, and they
    /// would be dropped.
    /// </summary>
    private readonly TrackingServices m_services = new();
    private readonly LoginEvents m_logins;

    public ADService() => m_logins = new LoginEvents(m_services);

    public override void Init()
    {
        // The empty id makes SetupGameID use the stored one. This comes before Start, so the user
        // tag is handed over ahead of the start of the services.
        SetupGameID("");
        m_services.Start(OnInitialized);
    }

    public void SetupGameID(string? gameId)
    {
        // Null and empty both lead to the stored id, and if there is none, to the default for the
        // device's language. The result is tagged but not written back to the preferences.
        if (string.IsNullOrEmpty(gameId))
            gameId = Preferences.GetString(TessivSDK.GameIdKey, GameSettings.Current.DefaultGameId((SystemLanguage)Device.Language));
        m_services.SetGame(gameId);
    }

    public void OnFetchTessivID(string accountId)
    {
        Log.Info($"OnFetchTessivID:{accountId}");
        // Has to come before the two calls below: with an empty account id their events would be
        // dropped, while the preferences would still mark them as sent.
        m_services.AccountId = accountId;
        m_logins.Send();
        SendSystemVersion(Device.SystemName);
    }

    /// <summary>
    /// Sends nothing by itself. Events sent earlier go without a character, and later ones pick it
    /// up because the id pairs are built at each sending.
    /// </summary>
    public void SetCharacterID(string characterId) => m_services.CharacterId = characterId;

    public void SendEvent(string key, string value, Channel channel = Channel.All)
    {
        // The channel matters in the default case alone. A key with a mapping goes to the services
        // its helper names, even if the caller asked for a single channel.
        switch (key)
        {
            case EventName.JoinGroup:
                // The key doubles as the event name for all three services. The group is "value"
                // for Facebook and AppsFlyer but "group_id" for Firebase.
                SendValue(value, (key, ParamName.VALUE), (key, ParamName.VALUE));
                m_services.FirebaseEvent(key, [("group_id", value), .. m_services.FirebaseIds]);
                break;
            case EventName.SpendVirtualCurrency:
                SendSpending(value);
                break;
            case EventName.EarnVirtualCurrency:
                SendEarning(value);
                break;
            case EventName.UnlockAchievement:
                SendValue(value, ("Unlocked Achievement", "fb_description"), ("unlock_achievement", "af_description"));
                m_services.FirebaseEvent("unlock_achievement", [("destination", value), .. m_services.FirebaseIds]);
                break;
            case EventName.LevelAchieved:
                SendValue(value, ("Achieve Level", "fb_level"), ("af_level_achieved", "af_level"));
                m_services.FirebaseEvent("level_up", [("level", value), .. m_services.FirebaseIds]);
                break;
            case EventName.CompletedTutorial:
                SendValue(value, ("Complete Tutorial", "fb_success"), ("af_tutorial_completion", "af_success"));
                // A single pair is passed here, so Firebase gets the success value without account
                // or character.
                m_services.FirebaseEvent("tutorial_complete", ("success", value));
                break;
            case EventName.InitiatedCheckout:
                SendIds("fb_mobile_initiated_checkout", "af_initiated_checkout", "begin_checkout");
                break;
            case EventName.Purchased:
                SendPurchase(value);
                break;
            case EventName.Purchases099 or EventName.Purchases499 or EventName.Purchases999:
            case EventName.Purchases1999 or EventName.Purchases4999 or EventName.Purchases9999:
                SendIds(key, $"af_{key.ToLowerInvariant()}", key);
                break;
            default:
                SendByChannel(key, value, channel);
                break;
        }
    }

    /// <inheritdoc cref="LoginEvents.SendSystemVersion"/>
    internal void SendSystemVersion(string description) => m_logins.SendSystemVersion(description);

    /// <summary>What is no number counts as 0.</summary>
    internal static T Number<T>(string text) where T : struct, INumber<T> =>
        T.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : T.Zero;

    /// <summary>
    /// "JPY|120" gives JPY and 120, while "120" alone gives USD and 120. Neither part is checked,
    /// so an amount that is no number passes through as text and becomes 0 where Number parses it.
    /// </summary>
    private static (string Currency, string Amount) SplitCurrency(string value) =>
        value.Split('|') is [var currency, var amount, ..] ? (currency, amount) : ("USD", value);

    /// <summary>
    /// The parameter with the event's own value comes first and the ids follow. Firebase is left to
    /// the caller, as its parameters differ more from event to event.
    /// </summary>
    private void SendValue(string value, (string Event, string Parameter) facebook, (string Event, string Parameter) appsFlyer)
    {
        m_services.FacebookEvent(facebook.Event, [(facebook.Parameter, value), .. m_services.FacebookIds]);
        m_services.AppsFlyerEvent(appsFlyer.Event, [(appsFlyer.Parameter, value), .. m_services.AppsFlyerIds]);
    }

    private void SendIds(string facebook, string appsFlyer, string firebase)
    {
        m_services.FacebookEvent(facebook, m_services.FacebookIds);
        m_services.AppsFlyerEvent(appsFlyer, m_services.AppsFlyerIds);
        m_services.FirebaseEvent(firebase, m_services.FirebaseIds);
    }

    private void SendSpending(string value)
    {
        // Facebook gets the amount as a sum, as a float, and no "value" parameter. Text that does
        // not parse counts as 0 here, but reaches AppsFlyer unchanged.
        m_services.FacebookEventBySum("Spend Credits", Number<float>(value), m_services.FacebookIds);
        m_services.AppsFlyerEvent("af_spent_credits", [(ParamName.VALUE, value), .. m_services.AppsFlyerIds]);
        // A dictionary is built by hand because pairs hold texts alone, and the amount has to
        // arrive as a number. This way skips the removal of empty values, so a character id that
        // is not yet set goes out as an empty text.
        m_services.FirebaseParameters("spend_virtual_currency", new()
        {
            ["item_name"] = "props",
            ["virtual_currency_name"] = "gems",
            ["currency"] = "USD",
            [ParamName.VALUE] = Number<long>(value),
            [ParamName.Tessiv_ID] = m_services.AccountId,
            [Character] = m_services.CharacterId,
        });
    }

    private void SendEarning(string value)
    {
        const string Name = EventName.EarnVirtualCurrency;
        // For "EUR|2.345", Firebase gets the currency EUR and the value 2.34, whereas Facebook and
        // AppsFlyer get "EUR|2.345" whole.
        var (currency, amount) = SplitCurrency(value);
        SendValue(value, (Name, ParamName.VALUE), (Name, ParamName.VALUE));
        // The amount is rounded as a decimal before it becomes a double, so that a tie such as
        // 2.345 is seen as one and goes to the even digit.
        m_services.FirebaseParameters(Name, new()
        {
            ["virtual_currency_name"] = "gems",
            ["currency"] = currency,
            [ParamName.VALUE] = (double)decimal.Round(Number<decimal>(amount), 2, MidpointRounding.ToEven),
            [ParamName.Tessiv_ID] = m_services.AccountId,
            [Character] = m_services.CharacterId,
        });
    }

    private void SendPurchase(string value)
    {
        var (currency, amount) = SplitCurrency(value);
        Log.Info($"Purchased:{currency}{amount}");
        // Both calls send the amount as the text from the value, under "af_price" and "price".
        // Facebook is not told of a purchase here.
        m_services.AppsFlyerEvent("af_purchase", [("af_price", amount), (ParamName.Currency, currency), .. m_services.AppsFlyerIds]);
        m_services.FirebaseEvent(EventName.Purchased, [("price", amount), (ParamName.Currency, currency), .. m_services.FirebaseIds]);
    }

    private void SendByChannel(string key, string value, Channel channel)
    {
        // Shared by the three services, which differ in the ids that follow it. The tests are
        // independent, so All passes each of them, and a single channel passes one.
        var first = (ParamName.VALUE, value);
        if (channel is Channel.Facebook or Channel.All)
            m_services.FacebookEvent(key, [first, .. m_services.FacebookIds]);
        if (channel is Channel.Appsflyer or Channel.All)
            m_services.AppsFlyerEvent(key, [first, .. m_services.AppsFlyerIds]);
        if (channel is Channel.Firebase or Channel.All)
        {
            // The key is used unchanged as the event name. "tutorial_begin" is the exception in
            // its parameters: it leaves out the account and keeps the character.
            m_services.FirebaseEvent(
                key, key == EventName.TutorialBegin ? [first, (Character, m_services.CharacterId)] : [first, .. m_services.FirebaseIds]);
        }
    }

    /// <summary>The keys that have a mapping of their own.</summary>
    public static class EventName
    {
        /// <summary>
        /// These texts are a contract with the callers of SendEvent, and a key that matches none of
        /// the cases is still sent, under its own name. A changed text therefore gives no error but
        /// moves the event to the default mapping.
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
        /// <summary>
        /// The names reach the services as parameter names, so a change here splits the data of an
        /// event between an old and a new parameter.
        /// </summary>
        public const string Tessiv_ID = "tessiv_id";
        public const string USER_ID = "userid";
        public const string CHAR_ID = "char_id";
        public const string VALUE = "value";
        public const string METHO = "method";
        public const string Currency = "Currency";
        public const string GA4F_AIID = "ga4f_aiid";
    }
}
