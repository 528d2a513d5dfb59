namespace Tables;

/// <summary>A file of the map is missing, cut or malformed. The message names it.</summary>
public sealed class MapFileException(string file, string fault) : Exception($"The map file \"{file}\" {fault}.");
