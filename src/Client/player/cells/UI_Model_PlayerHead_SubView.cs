namespace Client;

/// <summary>A round portrait in its frame. Both are rows of <see cref="PlayerHeadDefine"/>.</summary>
public partial class UI_Model_PlayerHead_SubView
{
    private const string EmptyHead = "player_head[img_player_head_empty]";
    private const string PlainFrame = "player_head[img_player_frame]";

    public void LoadHeadImg(string? name, Action? callback = null) =>
        ClientUtils.LoadSprite(m_UI_Model_PlayerHead_PolygonImage, string.IsNullOrEmpty(name) ? EmptyHead : name, callback: callback);

    public void LoadFrameImg(string? name) =>
        ClientUtils.LoadSprite(m_img_circle_PolygonImage, string.IsNullOrEmpty(name) ? PlainFrame : name);

    public void HideFrameImg() => m_img_circle_PolygonImage.SetVisible(false);

    public void ShowFrameImg() => m_img_circle_PolygonImage.SetVisible(true);

    /// <summary>Leaves the frame as it is.</summary>
    public void LoadPlayerIcon(long headID, Action? callback = null) => LoadHeadImg(IconOf(headID), callback);

    public void LoadPlayerIcon(long headID, long frameId, Action? callback = null)
    {
        LoadHeadImg(IconOf(headID), callback);
        LoadFrameImg(IconOf(frameId));
    }

    /// <summary>Shows the player's own.</summary>
    public void LoadPlayerIcon(Action? callback = null)
    {
        if (FindProxy<PlayerProxy>() is { } player)
            LoadPlayerIcon(player.HeadIconID, player.HeadFrameID, callback);
    }

    /// <param name="head">"portrait|frame" by their ids, as the server sends it, or the name of a sprite.</param>
    /// <param name="callback">Runs once the portrait is there.</param>
    public void LoadPlayerIcon2(string? head, Action? callback = null)
    {
        if (string.IsNullOrEmpty(head))
            return;

        var (headId, frameId) = TroopHelp.ParseHeadIdAndFrame(head);
        if (headId != 0 || frameId != 0)
            LoadPlayerIcon(headId, frameId, callback);
        else
            LoadHeadImg(head, callback);
    }

    /// <summary>Without a head text, the civilisation's portrait; a number that is no civilisation is a portrait's id.</summary>
    public void LoadHeadCountry(int country, string? headStr = null)
    {
        if (headStr?.Length >= 2)
            LoadPlayerIcon2(headStr);
        else if (Data.Find<ChooseInfluenceDefine>(country) is { } civilisation)
            ClientUtils.LoadSprite(m_UI_Model_PlayerHead_PolygonImage, civilisation.playerImg);
        else
            LoadPlayerIcon(country);
    }

    private static string? IconOf(long id) => Data.Find<PlayerHeadDefine>((int)id)?.icon;
}
