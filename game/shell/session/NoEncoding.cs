using System.Text;

namespace WrackleGame;

/// <summary>Text as it lies in memory: two bytes a character, low byte first, no mark in front.</summary>
public static class NoEncoding
{
    static readonly UnicodeEncoding Characters = new(bigEndian: false, byteOrderMark: false);

    public static byte[] GetBytes(string text) => Characters.GetBytes(text);

    public static string GetString(byte[] bytes) => bytes.Length % 2 == 0
        ? Characters.GetString(bytes)
        : throw new ArgumentException("Half a character at the end", nameof(bytes));
}
