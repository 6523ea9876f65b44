namespace Keel;

/// <summary>A mistake in a model's text. The message begins with file(line,column).</summary>
public sealed class ModelFault(string message) : Exception(message);
