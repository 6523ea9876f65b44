using YamlDotNet.Core;
using YamlDotNet.Core.Events;

namespace Keel;

/// <summary>Reads a file's text into nodes. What isn't proper YAML becomes a fault.</summary>
sealed class ContentFile
{
    readonly string _name;
    readonly Parser _parser;
    readonly ContentFaults _faults;

    ContentFile(string name, string text, ContentFaults faults)
    {
        _name = name;
        _faults = faults;
        _parser = new(new Scanner(new StringReader(text), skipComments: true));
    }

    /// <summary>The file's top level; nothing for an empty or broken file.</summary>
    public static ContentMap? Read(string name, string text, ContentFaults faults)
    {
        var file = new ContentFile(name, text, faults);
        try { return file.ReadTop(); }
        catch (YamlException error)
        {
            faults.Add(new(name, (int)error.Start.Line, (int)error.Start.Column, error.Message));
        }
        // Thrown by the parser for an unclosed bracket.
        catch (InvalidOperationException)
        {
            var end = file._parser.Current?.End ?? Mark.Empty;
            faults.Add(new(name, (int)end.Line, (int)end.Column, "a bracket or quote isn't closed behind this place"));
        }
        return null;
    }

    ContentMap? ReadTop()
    {
        Next<StreamStart>();
        if (_parser.MoveNext() && _parser.Current is StreamEnd) return null;
        _parser.MoveNext();
        var top = ReadNode();
        Next<DocumentEnd>();
        if (_parser.MoveNext() && _parser.Current is DocumentStart second) throw Broken(second, "a file holds one document");
        if (top is ContentMap map) return map;
        if (top is not ContentText { IsNone: true }) _faults.Add(top, "a content file is a map of names and values");
        return null;
    }

    void Next<T>() where T : ParsingEvent
    {
        _parser.MoveNext();
        if (_parser.Current is not T) throw Broken(_parser.Current, $"{typeof(T).Name} expected");
    }

    ContentNode ReadNode()
    {
        var at = _parser.Current!;
        var (line, column) = ((int)at.Start.Line, (int)at.Start.Column);
        switch (at)
        {
            case Scalar scalar:
                return new ContentText(_name, line, column, scalar.Value, scalar.Style != ScalarStyle.Plain);
            case SequenceStart:
                var list = new ContentList(_name, line, column);
                while (_parser.MoveNext() && _parser.Current is not SequenceEnd) list.Items.Add(ReadNode());
                return list;
            case MappingStart:
                var map = new ContentMap(_name, line, column);
                while (_parser.MoveNext() && _parser.Current is not MappingEnd) ReadEntry(map);
                return map;
            default:
                throw Broken(at, "anchors and aliases have no meaning here");
        }
    }

    void ReadEntry(ContentMap map)
    {
        if (ReadNode() is not ContentText key) throw Broken(_parser.Current, "a name expected");
        _parser.MoveNext();
        var value = ReadNode();
        if (map.Find(key.Value) is { } first) _faults.Add(key, $"'{key}' stands here twice; first in line {first.Line}");
        else map.Entries.Add((key, value));
    }

    static YamlException Broken(ParsingEvent? at, string message) => new(at?.Start ?? Mark.Empty, at?.End ?? Mark.Empty, message);
}
