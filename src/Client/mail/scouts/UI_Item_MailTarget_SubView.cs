/*
 * Shows the target of a scout with a picture, a name, a link to its place and, where known, the
 * strength of its wall. One Refresh takes the report of a scout that has seen the target, the
 * other the order of one that has not. Both work out the name themselves and leave to Show the
 * choice between building picture, alliance flag and player's head.
 */
using Protomsg;
using static Protomsg.EntityType;

namespace Client;

/// <summary>What a scout was sent to: a player's city or troop, an alliance's building, or a holy place.</summary>
public partial class UI_Item_MailTarget_SubView
{
    private const int WallText = 570108, HolderText = 300030;

    /// <summary>A holy place that has been seen shows itself, whoever holds it.</summary>
    public void Refresh(ScoutMailContent report, ScoutHp? wall)
    {
        var (look, owner) = (PlaceLook.Of(report.EntityType, (int)report.ConfigId), report.Owner ?? new());
        var isLandmark = report.EntityType is KEntityTypeTemple or KEntityTypePass;
        // For a holy place without a picture the empty text, unlike null, still tells Show that no
        // player's head belongs here.
        Show(isLandmark ? look?.Icon ?? "" : null, IsAllianceBuilding(report.EntityType) ? owner.GuildIcon : null, owner.PlayerHead);
        m_lbl_name_LanguageText.text = isLandmark ? look?.Name ?? ""
            : IsAllianceBuilding(report.EntityType) ? Text(HolderText, MailBody.Plain(owner.GuildShortName), look?.Name ?? "")
            : MailBody.PlayerName(owner);
        m_UI_Model_Link.SetScoutedPlace(report.Position);
        m_lbl_wallhp_LanguageText.text = wall == null
            ? ""
            : Text(WallText, ClientUtils.FormatComma((long)wall.CurrentHp), ClientUtils.FormatComma((long)wall.TotalHp));
    }

    /// <summary>A target that has not been seen shows its holder.</summary>
    public void Refresh(ScoutCommonContent order)
    {
        var (look, holder) = (PlaceLook.Of(order.EntityType, (int)order.ConfigId), order.Target ?? new());
        var (tag, isLandmark) = (MailBody.Plain(holder.GuildShortName), order.EntityType is KEntityTypeTemple or KEntityTypePass);
        // A holy place counts as held when its holder has a tag; it then shows the holder's flag
        // in place of its own picture.
        var showsFlag = IsAllianceBuilding(order.EntityType) || (isLandmark && tag.Length > 0);
        Show(isLandmark && !showsFlag ? look?.Icon ?? "" : null, showsFlag ? holder.GuildIcon : null, holder.PlayerHead);
        m_lbl_name_LanguageText.text = isLandmark ? UIHelper.GetPlayerName(look?.Name ?? "", tag)
            : showsFlag ? $"[{tag}]"
            : MailBody.PlayerName(holder);
        m_UI_Model_Link.SetScoutedPlace(order.TargetPos);
        // An order carries no wall strength, so a text left by the other overload is cleared.
        m_lbl_wallhp_LanguageText.text = "";
    }

    private static bool IsAllianceBuilding(EntityType type) => type is KEntityTypeGuildFort or KEntityTypeGuildFlag;

    /// <summary>
    /// Callers pass a picture or a flag, not both. With null for both the head appears; with an
    /// empty picture and no flag all three stay hidden.
    /// </summary>
    private void Show(string? picture, uint? flag, string head)
    {
        m_img_build_PolygonImage.SetVisible(!string.IsNullOrEmpty(picture));
        m_UI_Model_GuildFlag.SetVisible(flag != null);
        m_UI_Model_PlayerHead.SetVisible(picture == null && flag == null);
        if (!string.IsNullOrEmpty(picture))
            ClientUtils.LoadSprite(m_img_build_PolygonImage, picture);
        else if (flag != null)
            m_UI_Model_GuildFlag.setData(flag.Value);
        else
            m_UI_Model_PlayerHead.LoadPlayerIcon2(head);
    }
}
