using Engine.UI;
using static Client.LanguageUtils;

namespace Client;

/// <summary>Builds and shows the bubble that explains a control or a spot. One is open at a time.</summary>
/// <remarks>Where <c>isUIObj</c> is false, x and y of the anchor are a point on the screen.</remarks>
public sealed class HelpTip
{
    private const float MissingRowWidth = 300;

    private readonly HelpTipData m_data = new();

    public static HelpTip CreateTip(int tipID, SceneObject trans, bool isUIObj = true) =>
        CreateTip(tipID, AnchorOf(trans), isUIObj).KeepAt(trans, isUIObj);

    public static HelpTip CreateTip(int tipID, Vector3 pos, bool isUIObj = true) => FromRow(tipID, pos, isUIObj, row => getTextFormat(
        row.l_typeID, getText(row.l_data1), getText(row.l_data2), getText(row.l_data3), getText(row.l_data4), getText(row.l_data5)));

    /// <summary>The arguments fill the row's first text.</summary>
    public static HelpTip CreateTip(int tipID, SceneObject trans, bool isUIObj, params object?[] praram) =>
        FromRow(tipID, AnchorOf(trans), isUIObj, row => getTextFormat(row.l_typeID, getTextFormat(row.l_data1, praram)))
            .KeepAt(trans, isUIObj);

    public static HelpTip CreateTip(string? tip, SceneObject trans, bool isUIObj = true) =>
        CreateTip(tip, AnchorOf(trans), isUIObj).KeepAt(trans, isUIObj);

    public static HelpTip CreateTip(string? tip, Vector3 pos, bool isUIObj = true) =>
        new() { m_data = { tipStr = tip, position = BubbleSpace.Of(pos, isUIObj) } };

    /// <summary>Shows an object in place of a text. The bubble takes it over, and closes if it is destroyed.</summary>
    public static HelpTip CreateTip(SceneObject child, Vector2 childSzie, RectTransform transform) =>
        CreateTip(child, childSzie, AnchorOf(transform.Object)).KeepAt(transform.Object, isUI: true);

    /// <inheritdoc cref="CreateTip(SceneObject, Vector2, RectTransform)"/>
    public static HelpTip CreateTip(SceneObject child, Vector2 childSize, Vector3 pos, bool isUIObj = true) =>
        new() { m_data = { hasTipObj = true, tipObj = child, childSize = childSize, position = BubbleSpace.Of(pos, isUIObj) } };

    public HelpTip SetStyle(HelpTipData.Style style) => With(() => m_data.style = style);

    public HelpTip SetOffset(float offset) => With(() => m_data.offset = offset);

    public HelpTip SetWidth(float width) => With(() => m_data.width = width);

    public HelpTip SetMaxWidth(float width) => With(() => m_data.max_width = width);

    public HelpTip SetWidthBorder(float min, float max) => With(() => m_data.m_border = m_data.m_border with { X = min, Y = max });

    public HelpTip SetHeightBorder(float min, float max) => With(() => m_data.m_border = m_data.m_border with { Z = min, W = max });

    /// <summary>Puts the bubble beside its target if true, else over or under it: towards the middle of the screen.</summary>
    public HelpTip SetAutoFilter(bool horizenOrVertical) => SetStyle(horizenOrVertical
        ? m_data.position.X > 0 ? HelpTipData.Style.arrowRight : HelpTipData.Style.arrowLeft
        : m_data.position.Y > 0 ? HelpTipData.Style.arrowUp : HelpTipData.Style.arrowDown);

    public HelpTip AutoFilter(HelpTipData.FilterType type) => With(() => m_data.AutoFilter = type);

    public HelpTip UnEnableTouchClose() => With(() => m_data.touchClose = false);

    /// <summary>A tap on the bubble closes it too.</summary>
    public HelpTip TouchCloseOneselfClose() => With(() => m_data.touchOneselfClose = true);

    public HelpTip SetFilterPerFrame(bool perFrame) => With(() => m_data.FilterPerFrame = perFrame);

    public HelpTip Show()
    {
        Notify(CmdConstant.AudioHelpTip, new AudioData { IsOpenTip = true });
        CoreUtils.uiManager.CloseUI(UI.s_helpTip, IsForceClose: true);
        CoreUtils.uiManager.ShowUI(UI.s_helpTip, null, m_data);
        return this;
    }

    /// <summary>Closes whichever tip is open.</summary>
    public void Close() => UI.s_helpTip.Close();

    private static Vector3 AnchorOf(SceneObject node) => node.Rect() is { } rect ? rect.LocalToWorld(rect.Rect.Center) : node.Position;

    private static HelpTip FromRow(int tipID, Vector3 pos, bool isUIObj, Func<HelpTipsDefine, string> text) =>
        CoreUtils.dataService.QueryRecord<HelpTipsDefine>(tipID) is { } row
            ? CreateTip(text(row), pos, isUIObj).SetWidth(row.width)
            : CreateTip(Text(1910007, tipID), pos, isUIObj).SetWidth(MissingRowWidth);

    private HelpTip KeepAt(SceneObject target, bool isUI) => With(() => m_data.locate =
        () => target.Exists() ? BubbleSpace.Of(AnchorOf(target), isUI) : null);

    private HelpTip With(Action change)
    {
        change();
        return this;
    }
}
