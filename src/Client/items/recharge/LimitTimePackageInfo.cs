namespace Client;

/// <summary>A pack that is on sale until a time, in server seconds.</summary>
public sealed record LimitTimePackageInfo(int PackageId, long EndTime);
