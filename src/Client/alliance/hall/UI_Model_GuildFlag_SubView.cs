/*
 * Keeps the four signs of an alliance's flag as ids and paints them on two images: cloth with its
 * colour, logo with its colour. The setData overloads and RandomFlag store the signs and then call
 * setFlag to paint, while GetSigns hands them back as a list. Clone only stores, so the caller
 * must call setFlag to see the result.
 */
using Engine.UI;

namespace Client;

/// <summary>Draws an alliance's flag from its four signs. A sign without a row leaves its part as it was.</summary>
public partial class UI_Model_GuildFlag_SubView
{
    private const string DefaultColour = "#D73434";

    public int m_flagID, m_flagColorID, m_flagLogoID, m_flagLogoColorID;

    /// <summary>The places in their lists of the signs that <see cref="RandomFlag"/> drew.</summary>
    public int m_flagIndex, m_flagColorIndex, m_flagLogoIndex, m_flagLogoColorIndex;

    public void setData(uint icon) => setData(FlagIcon.Unpack(icon));

    public void setData(IReadOnlyList<int>? signs)
    {
        // Null or fewer than four signs change nothing, so the flag keeps its former look. Signs
        // after the fourth are ignored.
        if (signs is not [var cloth, var clothColour, var logo, var logoColour, ..])
            return;

        (m_flagID, m_flagColorID, m_flagLogoID, m_flagLogoColorID) = (cloth, clothColour, logo, logoColour);
        setFlag();
    }

    /// <summary>
    /// A null list stays null through the conversion, and the overload above then ignores it.
    /// </summary>
    public void setData(IReadOnlyList<long>? signs) => setData(signs?.Select(sign => (int)sign).ToList());

    public void setFlag()
    {
        Draw(m_img_flag_PolygonImage, m_flagID, m_flagColorID);
        Draw(m_img_flagBigIcon_PolygonImage, m_flagLogoID, m_flagLogoColorID);
    }

    /// <summary>The last cloth, logo and logo colour are only for those who choose them.</summary>
    public void RandomFlag()
    {
        (m_flagIndex, m_flagID) = Pick(AllianceSigns.SiginFlagSimples(), spared: 1);
        (m_flagColorIndex, m_flagColorID) = Pick(AllianceSigns.SiginFlagSimpleColors(), spared: 0);
        (m_flagLogoIndex, m_flagLogoID) = Pick(AllianceSigns.SiginFlags(), spared: 1);
        (m_flagLogoColorIndex, m_flagLogoColorID) = Pick(AllianceSigns.SiginFlagColors(), spared: 1);
        setFlag();
    }

    /// <summary>
    /// In the order that setData reads, so the result can be passed straight to another flag.
    /// </summary>
    public List<int> GetSigns() => [m_flagID, m_flagColorID, m_flagLogoID, m_flagLogoColorID];

    /// <summary>Takes the other's signs without drawing them.</summary>
    public void Clone(UI_Model_GuildFlag_SubView other)
    {
        (m_flagID, m_flagIndex) = (other.m_flagID, other.m_flagIndex);
        (m_flagColorID, m_flagColorIndex) = (other.m_flagColorID, other.m_flagColorIndex);
        (m_flagLogoID, m_flagLogoIndex) = (other.m_flagLogoID, other.m_flagLogoIndex);
        (m_flagLogoColorID, m_flagLogoColorIndex) = (other.m_flagLogoColorID, other.m_flagLogoColorIndex);
    }

    /// <summary>
    /// Paints without touching the stored ids: GetSigns still gives the former signs, and setFlag
    /// would paint those again.
    /// </summary>
    public void setDefaultFlag(string flagSprite, string logoSprite)
    {
        ClientUtils.LoadSprite(m_img_flag_PolygonImage, flagSprite);
        ClientUtils.LoadSprite(m_img_flagBigIcon_PolygonImage, logoSprite);
        ClientUtils.ImageSetColor(m_img_flag_PolygonImage, DefaultColour);
    }

    private static void Draw(PolygonImage image, int picture, int colour)
    {
        // Without a row for the picture the sprite name passed on is null.
        ClientUtils.LoadSprite(image, AllianceSigns.GetSignByID(picture)?.realityIcon);
        if (AllianceSigns.GetSignByID(colour) != null)
            image.Color = AllianceSigns.ColorOf(colour);
    }

    /// <summary>
    /// Draws a sign at random, leaving out as many at the end of the list as spared says. With five
    /// signs and one spared the call is Range(0, 4), which keeps index 4 out. The list must hold
    /// more signs than are spared, or there is nothing to index.
    /// </summary>
    private static (int Index, int Id) Pick(List<AllianceSignDefine> signs, int spared)
    {
        var index = Dice.Range(0, signs.Count - spared);
        return (index, signs[index].ID);
    }
}
