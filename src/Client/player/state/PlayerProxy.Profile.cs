using Protomsg;

namespace Client;

// Name, portrait and civilisation.
public sealed partial class PlayerProxy
{
    private ChooseInfluenceDefine? m_country;

    public string PlayerName { get; set; } = "";

    /// <summary>A row of <see cref="PlayerHeadDefine"/>, like <see cref="HeadFrameID"/>.</summary>
    public int HeadIconID { get; set; }

    public int HeadFrameID { get; set; }

    public List<string> OwnedHeadIconList { get; set; } = [];

    public List<string> OwnedHeadFrameList { get; set; } = [];

    /// <summary>The civilisation: a row of <see cref="ChooseInfluenceDefine"/>.</summary>
    public int Country { get; set; }

    public void SendRenameRequest(string name) => Send(new MsgCL2GSRenameRequest { Name = name });

    public void UpdatePlayerName(MsgGS2CLRenameReply reply)
    {
        if (reply.ErrorCode == 0)
        {
            PlayerName = reply.Name;
            Notify(CmdConstant.UpdatePlayerName);
        }

        Notify(CmdConstant.ResponsePlayerRename, reply);
    }

    /// <summary>The portrait as the server writes it: "icon|frame".</summary>
    public string GetHeadIcon() => $"{Digits(HeadIconID)}|{Digits(HeadFrameID)}";

    /// <summary>A part of "icon|frame" that is missing or no number changes nothing.</summary>
    public void UpdateHeadIconAndFrame(string head) =>
        (HeadIconID, HeadFrameID) = TroopHelp.ParseHeadIdAndFrame(head, HeadIconID, HeadFrameID);

    public void SendModifyHeadIconRequest(int nHeadID) =>
        Send(new MsgCL2GSSetDisplayPhotoRequest { Displayphoto = Digits(nHeadID) });

    public void SendModifyHeadFrameRequest(int nFrameID) =>
        Send(new MsgCL2GSSetDisplayPhotoFrameRequest { DisplayPhotoFrame = Digits(nFrameID) });

    public void UpdateHeadIcon(MsgGS2CLSetDisplayPhotoReply reply)
    {
        if (reply.ErrorCode == 0)
            ChangeHead(reply.Head);
        Notify(CmdConstant.ResponsePlayerHeadIcon, reply);
    }

    public void UpdateHeadFrame(MsgGS2CLSetDisplayPhotoFrameReply reply)
    {
        if (reply.ErrorCode == 0)
            ChangeHead(reply.Head);
        Notify(CmdConstant.ResponsePlayerHeadFrame, reply);
    }

    public ChooseInfluenceDefine? GetCountry() => m_country;

    public long GetCivilization() => Country;

    /// <summary>Logs in again with a new player's choice; that login creates the role.</summary>
    public void CreateCountry(ChooseInfluenceDefine civilization)
    {
        m_country = civilization;
        var net = Proxy<NetProxy>();
        net.SaveLoginInfo(net.MServerIp, net.MServerPort, net.MUserName, net.MPassword, net.MServerNode, civilization.id);
        net.Connection();
    }

    /// <summary>Asks for another civilisation, which counts only once the server has agreed.</summary>
    public void ChangeCountry(ChooseInfluenceDefine civilization) =>
        Send(new MsgCL2GSChangeCampRequest { CampId = (uint)civilization.id });

    public void UpdateChangeCamp(MsgGS2CLChangeCampReply msg)
    {
        if (msg.ErrorCode == 0)
            m_country = CoreUtils.dataService.QueryRecord<ChooseInfluenceDefine>((int)msg.CampId);
        Notify(CmdConstant.ResponseChangeCamp, msg);
    }

    /// <summary>The player's own reward group among entries "civilisation*group"; 0 if there is none.</summary>
    public int GetCivilizationRewardGroup(List<string>? civilizationRewardGroup) =>
        (int)Amount.ParseAll(civilizationRewardGroup).Find(entry => entry.Id == Country).Count;

    /// <summary>Tells the platform's services whose game this is.</summary>
    internal void Identify(long rid, int civilisation)
    {
        m_country = Data.Find<ChooseInfluenceDefine>(civilisation);
        TessivSDK.shareInstance().setCharID(Digits(rid));
        CoreUtils.adService?.SetCharacterID(Digits(rid));
    }

    private void ChangeHead(string head)
    {
        UpdateHeadIconAndFrame(head);
        Notify(CmdConstant.UpdatePlayerHeadIcon);
    }
}
