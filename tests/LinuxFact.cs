namespace Wrackle.Tests;

/// <summary>A test that needs devices, file names or the virtual screen of Linux. Elsewhere it is reported as skipped.</summary>
public sealed class LinuxFactAttribute : FactAttribute
{
    public static readonly string? WhySkipped = OperatingSystem.IsLinux() ? null : "It needs Linux";

    public LinuxFactAttribute() => Skip = WhySkipped;
}

/// <summary>The same for a table of cases.</summary>
public sealed class LinuxTheoryAttribute : TheoryAttribute
{
    public LinuxTheoryAttribute() => Skip = LinuxFactAttribute.WhySkipped;
}
