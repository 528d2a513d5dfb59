namespace Client;

/// <summary>A flag, with which an alliance extends its territory.</summary>
public sealed class GuildFlagLandObjData : GuildBuildingLandObjData;
