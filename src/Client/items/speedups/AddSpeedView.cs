/*
 * Draws the head of the speed-up window from the work's data: ShowPicture picks one image by the
 * kind of work, and ShowProgress sets bar and time.
 */
namespace Client;

// The head of the speed-up window: the picture of the work and its bar.
public partial class AddSpeedView
{
    /// <summary>
    /// A time too long for an int is capped, where a plain cast could turn it negative.
    /// </summary>
    public static string TimeToFormartStr(long seconds) =>
        seconds < 1 ? "00:00" : ClientUtils.FormatCountDown(int.CreateSaturating(seconds));

    public void ShowProgress(long remaining, long total)
    {
        // A total of 0 counts as 1, which avoids a division by zero. With 75 of 300 s left the bar
        // stands at 0.75.
        m_pb_rogressBar_GameSlider.Value = 1 - ((float)remaining / Math.Max(1, total));
        m_lbl_time_LanguageText.text = remaining < 0 ? "00:00:00" : TimeToFormartStr(remaining);
    }

    public void ShowPicture(SpeedUpData work)
    {
        var picture = work.type switch
        {
            EnumSpeedUpType.train => m_img_icon_PolygonImage,
            EnumSpeedUpType.research => m_img_researchicon_PolygonImage,
            EnumSpeedUpType.heal => m_img_hospital_PolygonImage,
            _ => m_img_build_PolygonImage,
        };
        picture.SetVisible(true);
        m_img_research_PolygonImage.SetVisible(work.type == EnumSpeedUpType.research);
        m_pl_build_ArabLayoutCompment.SetVisible(picture == m_img_build_PolygonImage);
        // A ready sprite comes first; a name with a bracket is loaded as a sprite, and another
        // name that isn't empty becomes a building picture.
        if (work.icon != null)
            picture.Sprite = work.icon;
        else if (work.iconRes.Contains('['))
            ClientUtils.LoadSprite(picture, work.iconRes);
        else if (work.iconRes != "")
        {
            m_img_build_PolygonImage.SetVisible(false);
            BuildingPicture.Show(m_pl_build_ArabLayoutCompment.Object, work.iconRes);
        }
    }
}
