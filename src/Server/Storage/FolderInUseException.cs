/*
 * Tells a folder locked by another program from other disk faults.
 */
namespace Server;

public sealed class FolderInUseException() : IOException("Another game or server is playing in it.");
