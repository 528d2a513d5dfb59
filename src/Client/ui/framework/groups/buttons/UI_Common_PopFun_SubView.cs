/*
 * Connects the bar's buttons to sharing and to the bookmark window. Both InitSubView overloads
 * first let CheckMarkState choose the visible bookmark button by the player's alliance position,
 * and add listeners only if it succeeds. Taps on either bookmark button end in Mark, which opens
 * the same window with a different operation type.
 */
using Protomsg;
using static Client.MapMarkerOperationType;

namespace Client;

/// <summary>The buttons on top of a map object's pop-up: share the place, and bookmark it for oneself or for the alliance.</summary>
public partial class UI_Common_PopFun_SubView
{
    private const int NotOpenYetText = 100045;

    /// <summary>Prepares the bar for empty ground. Each call of any overload adds its listeners again.</summary>
    public void InitSubView(Vector2 terrainPos)
    {
        if (!CheckMarkState())
            return;

        // Both buttons get a listener though only one is visible, so a later CheckMarkState can
        // swap them without adding any.
        AddCollectEvent(() => OnCollectBtnClick(terrainPos));
        AddSignEvent(() => OnSignBtnClick(terrainPos));
    }

    public void InitSubView(LandObjDataBase? landObjData)
    {
        // Null is tested first, so a missing object leaves the bar as it was.
        if (landObjData == null || !CheckMarkState())
            return;

        // Must follow CheckMarkState, which shows the group; this hides just the share button when
        // the object yields nothing to share.
        m_btn_share_GameButton.SetVisible(ChatShares.Of(landObjData, isBookmark: false) != null);
        AddShareEvent(() => OnShareBtnClick(landObjData));
        AddCollectEvent(() => OnCollectBtnClick(landObjData));
        AddSignEvent(() => OnSignBtnClick(landObjData));
        AddFaceEvent(OnFaceBtnClick);
    }

    public void AddShareEvent(Action? action) => m_btn_share_GameButton.Clicked.AddListener(action);

    /// <summary>The bar itself does nothing on this button.</summary>
    public void AddSharePosEvent(Action? action) => m_btn_pos_GameButton.Clicked.AddListener(action);

    /// <inheritdoc cref="AddSharePosEvent"/>
    public void AddShareCityEvent(Action? action) => m_btn_city_GameButton.Clicked.AddListener(action);

    public void AddCollectEvent(Action? action) => m_btn_collect_GameButton.Clicked.AddListener(action);

    public void AddSignEvent(Action? action) => m_btn_sign_GameButton.Clicked.AddListener(action);

    public void AddFaceEvent(Action? action) => m_btn_face_GameButton.Clicked.AddListener(action);

    /// <summary>
    /// Does nothing while there is no ChatProxy.
    /// </summary>
    public void OnShareBtnClick(LandObjDataBase landObjData) => FindProxy<ChatProxy>()?.SharePosition(landObjData, isBookmark: false);

    public void OnCollectBtnClick(Vector2 terrainPos) => Mark(Add_Or_Edit_Person, terrainPos);

    public void OnCollectBtnClick(LandObjDataBase landObjData) => Mark(Add_Or_Edit_Person, landObjData.objectPos, landObjData);

    public void OnSignBtnClick(Vector2 terrainPos) => Mark(Add_Or_Edit_Guild, terrainPos);

    public void OnSignBtnClick(LandObjDataBase landObjData) => Mark(Add_Or_Edit_Guild, landObjData.objectPos, landObjData);

    public void OnFaceBtnClick() => Tip.CreateTip(NotOpenYetText).Show();

    /// <returns>False, with nothing changed, before the login.</returns>
    internal bool CheckMarkState()
    {
        if (FindProxy<PlayerProxy>() == null || FindProxy<AllianceProxy>() is not { } alliance)
            return false;

        // Compares by enum order: a vice master or any higher value gets the alliance button,
        // everyone else the personal one.
        var leads = alliance.OwnPosition >= GuildPosition.KGuildPositionViceMaster;
        m_pl_share.SetVisible(true);
        m_btn_collect_GameButton.SetVisible(!leads);
        m_btn_sign_GameButton.SetVisible(leads);
        m_btn_face_GameButton.SetVisible(false);
        return true;
    }

    /// <summary>
    /// Without an object, x and y are the terrain point and isTerrainSpace is true. With one, they
    /// are its objectPos and the flag is false, so whoever reads them must check the flag before
    /// using the numbers.
    /// </summary>
    private static void Mark(MapMarkerOperationType type, Vector2 place, LandObjDataBase? land = null) =>
        CoreUtils.uiManager.ShowUI(UI.s_MapMarkerOperation, null, new MapMarkerOperationData
        {
            type = type,
            landObjData = land,
            x = place.X,
            y = place.Y,
            isTerrainSpace = land == null,
        });
}
