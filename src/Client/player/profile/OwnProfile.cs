using System.Globalization;
using Protomsg;

namespace Client;

/// <summary>The player's name, portrait and civilisation.</summary>
internal sealed class OwnProfile
{
    public string Name { get; set; } = "";

    /// <summary>A row of <see cref="PlayerHeadDefine"/>, like <see cref="Frame"/>.</summary>
    public int Icon { get; set; }

    public int Frame { get; set; }

    public List<string> OwnedIcons { get; set; } = [];

    public List<string> OwnedFrames { get; set; } = [];

    /// <summary>The id of the civilisation, which the server has told.</summary>
    public int CivilisationId { get; set; }

    /// <summary>Its row, or that of the one that the player has chosen last.</summary>
    public ChooseInfluenceDefine? Civilisation { get; private set; }

    /// <summary>The portrait as the server writes it: "icon|frame". A part that is missing or no number changes nothing.</summary>
    public string Head
    {
        get => string.Create(CultureInfo.InvariantCulture, $"{Icon}|{Frame}");
        set => (Icon, Frame) = TroopHelp.ParseHeadIdAndFrame(value, Icon, Frame);
    }

    public void Take(MsgGS2CLPlayerBaseNotice msg)
    {
        (Name, CivilisationId, Head) = (msg.Name, (int)msg.CampId, msg.Head);
        (OwnedIcons, OwnedFrames) = ([.. msg.Displayphotos], [.. msg.DisplayPhotoFrame]);
    }

    public void OnRenamed(MsgGS2CLRenameReply reply)
    {
        if (reply.ErrorCode == 0)
        {
            Name = reply.Name;
            Notify(CmdConstant.UpdatePlayerName);
        }

        Notify(CmdConstant.ResponsePlayerRename, reply);
    }

    public void OnIcon(MsgGS2CLSetDisplayPhotoReply reply)
    {
        if (reply.ErrorCode == 0)
            ChangeHead(reply.Head);
        Notify(CmdConstant.ResponsePlayerHeadIcon, reply);
    }

    public void OnFrame(MsgGS2CLSetDisplayPhotoFrameReply reply)
    {
        if (reply.ErrorCode == 0)
            ChangeHead(reply.Head);
        Notify(CmdConstant.ResponsePlayerHeadFrame, reply);
    }

    /// <summary>Logs in again with a new player's choice; that login creates the role.</summary>
    public void Found(ChooseInfluenceDefine civilisation)
    {
        Civilisation = civilisation;
        var net = Proxy<NetProxy>();
        net.SaveLoginInfo(net.MServerIp, net.MServerPort, net.MUserName, net.MPassword, net.MServerNode, civilisation.id);
        net.Connection();
    }

    public void OnCivilisation(MsgGS2CLChangeCampReply msg)
    {
        if (msg.ErrorCode == 0)
            Civilisation = CoreUtils.dataService.QueryRecord<ChooseInfluenceDefine>((int)msg.CampId);
        Notify(CmdConstant.ResponseChangeCamp, msg);
    }

    /// <summary>Tells the platform's services whose game this is.</summary>
    public void Identify(long rid, int civilisation)
    {
        Civilisation = Data.Find<ChooseInfluenceDefine>(civilisation);
        TessivSDK.shareInstance().setCharID(rid.ToString(CultureInfo.InvariantCulture));
        CoreUtils.adService?.SetCharacterID(rid.ToString(CultureInfo.InvariantCulture));
    }

    private void ChangeHead(string head)
    {
        Head = head;
        Notify(CmdConstant.UpdatePlayerHeadIcon);
    }
}
