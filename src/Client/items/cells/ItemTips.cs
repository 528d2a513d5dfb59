/*
 * Builds the names, counts and tip texts that item and reward cells display, and shows the tips.
 * The Of overloads produce the text and Show puts it in a bubble. A null text stands for an
 * unknown kind of reward and ends in the log instead.
 */
namespace Client;

/// <summary>What the cells of items and rewards say about what they show.</summary>
internal static class ItemTips
{
    /// <summary>
    /// Id of the help tip whose text takes a name and a description.
    /// </summary>
    private const int NameAndDescription = 5000;

    public static string NameOf(ItemDefine item) => LanguageUtils.getTextFormat(item.name);

    public static string DescriptionOf(ItemDefine item) => LanguageUtils.getTextFormat(item.description);

    /// <summary>Nothing below 1.</summary>
    public static string CountText(long count) => count < 1 ? "" : ClientUtils.FormatComma(count);

    public static string Of(ItemDefine item) => Titled(NameOf(item), DescriptionOf(item));

    /// <summary>Null for a kind that has no tip.</summary>
    public static string? Of(RewardGroupData reward) => reward switch
    {
        { CurrencyData: { } currency } => Text(currency.l_desID),
        { ItemData: { } item } => Titled(LanguageUtils.getTextFormat(item.l_nameID), item.descFormat),
        { SoldierData.armsDefine: { } troop } => Text(troop.name),
        { AllianceGiftData: { } gift } => Titled(LanguageUtils.getTextFormat(reward.name), Text(gift.l_desc)),
        _ => null,
    };

    /// <summary>
    /// Takes the null that Of returns for an unknown kind, so callers need no check of their own.
    /// </summary>
    public static void Show(string? text, Component icon, float offset, HelpTipData.Style style = HelpTipData.Style.arrowDown)
    {
        if (text == null)
            LogUnknownKind();
        else
            HelpTip.CreateTip(text, icon.Object).SetStyle(style).SetOffset(offset).Show();
    }

    public static void LogUnknownKind() => Log.Error("not find type");

    private static string Titled(string name, string description) =>
        Text(Data.Get<HelpTipsDefine>(NameAndDescription).l_typeID, name, description);
}
