namespace Keel;

/// <summary>Marks what has asked <see cref="Alive.Exists"/> already: its answer may be used with '?.' and '??'.</summary>
[AttributeUsage(AttributeTargets.Method | AttributeTargets.Property)]
public sealed class OnlyAliveAttribute : Attribute;
