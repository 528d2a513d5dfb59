namespace Content;

/// <summary>A fault in a source file, worded so that build tools and editors link to its place.</summary>
public sealed class ContentException(string file, int line, string problem) : Exception($"{file}({line}): error CONTENT: {problem}");
