/*
 * Ties each fund step to a CityCastleLvDefine row through needLv.
 */
namespace Tables;

/// <summary>Growth-fund steps.</summary>
public class RechargeFundDefine
{
    public int id;
    [Refers<CityCastleLvDefine>]
    public int needLv;
    public int gem;
    [Sprite]
    public string icon = "";
}
