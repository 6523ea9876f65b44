/*
 * Checks how a typed name becomes a file name: Clean removes what cannot stay, and Check says
 * whether something usable is left and, if not, why.
 */
using WrackleGame;

namespace Wrackle.Tests;

public class SaveNamesTests
{
    /// <summary>
    /// Dots, slashes, colons, control characters and half a surrogate pair go, as do spaces at the
    /// ends; inner spaces and other scripts stay. An e followed by a combining accent becomes the
    /// single letter é.
    /// </summary>
    [Theory]
    [InlineData("My.Town", "MyTown")]
    [InlineData("../../etc/passwd", "etcpasswd")]
    [InlineData(@" C:\Reef* ", "CReef")]
    [InlineData("浮城 3", "浮城 3")]
    [InlineData("Cafe\u0301", "Café")]
    [InlineData("a\0b\n\ud800c", "abc")]
    public void A_typed_name_keeps_only_what_every_system_takes(string typed, string name)
    {
        Assert.Equal(name, SaveNames.Clean(typed));
        // Check is given the typed text, not the cleaned one, so characters that Clean removes are
        // no fault in themselves.
        Assert.Equal(NameFault.None, SaveNames.Check(typed));
    }

    /// <summary>
    /// Nothing remains of the first, and null counts the same. The reserved names are caught in any
    /// case and after cleaning: "Nul." becomes a device name of Windows, and "autosaves" matches
    /// the folder used for autosaves.
    /// </summary>
    [Theory]
    [InlineData(" .. / ", NameFault.Unusable)]
    [InlineData(null, NameFault.Unusable)]
    [InlineData("autosaves", NameFault.Reserved)]
    [InlineData("Nul.", NameFault.Reserved)]
    public void A_name_without_use_is_refused_with_its_reason(string? typed, NameFault fault) =>
        Assert.Equal(fault, SaveNames.Check(typed));
}
