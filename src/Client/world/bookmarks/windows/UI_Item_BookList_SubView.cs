/*
 * Shows one bookmark as a row and lets the player edit, share, delete or visit it. Refresh keeps
 * the marker, and each button's handler works on the one kept last, so Refresh has to come before
 * any click. Editing opens another window and deleting only sends a request, so neither changes
 * the row itself.
 */
using Protomsg;

namespace Client;

/// <summary>One bookmark in the list.</summary>
public partial class UI_Item_BookList_SubView
{
    private const int CreatorText = 166024, NoRightText = 730136;
    private const int OfAlliance = 2;

    private MapMarkerCoord m_mapMarkerInfo = null!;

    /// <summary>
    /// The kingdom is the player's own and not the marker's kingdomId, which is not filled in for
    /// alliance bookmarks.
    /// </summary>
    public static string PlaceText(Vector2 pos) => PosHelper.FormatPos($"{Proxy<PlayerProxy>().GetGameNode():N0}", pos);

    public void Refresh(MapMarkerCoord marker)
    {
        m_mapMarkerInfo = marker;
        m_UI_Common_Redpoint.ShowSmallRedPoint(marker.isRead ? 0 : 1);
        m_lbl_name_LanguageText.Set(CreatorText, marker.createName, "");
        m_lbl_dec_LanguageText.text = marker.description;
        m_lbl_coordinate_LanguageText.text = PlaceText(marker.pos);
        ClientUtils.LoadSprite(m_img_booktype_PolygonImage, Data.Find<MapMarkerTypeDefine>(marker.markerId)?.iconImg);
    }

    protected override void BindEvent()
    {
        m_btn_change_GameButton.OnClick(onEdit);
        m_btn_share_GameButton.OnClick(onShare);
        m_btn_delete_GameButton.OnClick(onDelete);
        m_btn_go.m_btn_languageButton_GameButton.OnClick(onGo);
    }

    private void onEdit()
    {
        var marker = m_mapMarkerInfo;
        var data = new MapMarkerOperationData { x = marker.pos.X, y = marker.pos.Y };
        // A type without a row in the table counts as personal, since null differs from 2. Only
        // the alliance's bookmarks need a rank, from vice master upwards.
        if (Data.Find<MapMarkerTypeDefine>(marker.markerId)?.type != OfAlliance)
        {
            (data.type, data.personMarkerIndex) = (MapMarkerOperationType.Edit_Person, marker.markerIndex);
        }
        else if (Proxy<AllianceProxy>().OwnPosition >= GuildPosition.KGuildPositionViceMaster)
        {
            (data.type, data.guildMarkerId) = (MapMarkerOperationType.Edit_Guild, marker.markerId);
        }
        else
        {
            Tip.CreateTip(NoRightText).Show();
            return;
        }

        UI.s_MapMarkerOperation.Show(data);
    }

    private void onShare() => ChatShares.Offer(m_mapMarkerInfo);

    private void onDelete() => Proxy<MapMarkerProxy>().DeleteMapMarker(m_mapMarkerInfo.markerIndex, m_mapMarkerInfo.markerId);

    private void onGo()
    {
        // The marker's position is in client units already, so it must not be converted again.
        GameHelper.CoordinateJumpMarkerPos(m_mapMarkerInfo.pos.X, m_mapMarkerInfo.pos.Y, isServerUnitToClientUnit: false);
        UI.s_MapMarker.Close();
    }
}
