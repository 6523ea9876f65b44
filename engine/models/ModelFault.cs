namespace Keel;

/// <summary>A mistake in a model's text. The message begins with file(line,column).</summary>
public sealed class ModelFault(ContentFault fault) : Exception(fault.ToString())
{
    public ContentFault Fault => fault;

    internal static ModelFault At(ContentNode place, string message) => new(new(place.File, place.Line, place.Column, message));
}
