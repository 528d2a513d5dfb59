/*
 * Describes gem goods whose price and mail are keys, so removing a PriceDefine or MailDefine row
 * still named here breaks the link.
 */
namespace Tables;

/// <summary>Gem-mall goods.</summary>
public class RechargeGemMallDefine
{
    public int id;
    public int l_nameID;
    [Refers<PriceDefine>]
    public int price;
    public int denarNum;
    public int firstPresenter;
    public int presenter;
    [Sprite]
    public string gemIcon = "";
    public int rechargeProgress;
    [Refers<MailDefine>]
    public int mail;
}
