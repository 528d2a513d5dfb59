/*
 * Loads the sprites of a portrait and its frame, either by name or by ids that IconOf looks up in
 * PlayerHeadDefine.
 */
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

    public void LoadPlayerIcon(long headID, long frameId, Action? callback = null)
    {
        // The callback belongs to the portrait alone; the frame may still be loading when it runs.
        LoadHeadImg(IconOf(headID), callback);
        LoadFrameImg(IconOf(frameId));
    }

    /// <summary>Shows the player's own.</summary>
    public void LoadPlayerIcon(Action? callback = null)
    {
        // Without a player proxy nothing is loaded and the callback does not run.
        if (FindProxy<PlayerProxy>() is { } player)
            LoadPlayerIcon(player.HeadIconID, player.HeadFrameID, callback);
    }

    /// <summary>
    /// An unknown id gives null, which the loaders replace with the empty portrait or the plain
    /// frame.
    /// </summary>
    private static string? IconOf(long id) => CoreUtils.dataService.QueryRecord<PlayerHeadDefine>((int)id)?.icon;
}
