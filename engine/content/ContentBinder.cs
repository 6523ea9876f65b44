using System.Collections;
using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Reflection;

namespace Keel;

/// <summary>Turns authored text into the values of authored fields, strictly: what doesn't fit is a fault.</summary>
sealed class ContentBinder(ContentFaults faults, ContentReferences references)
{
    // Queues, since a bag belongs to its threads: through what it holds, the whole content would outlive its scene.
    /// <summary>Every use of a localisation term, for the content check.</summary>
    public readonly ConcurrentQueue<ContentText> Terms = [];

    /// <summary>The nested records that have rules of their own, and where they are written.</summary>
    public readonly ConcurrentQueue<(IChecked Record, ContentNode At)> CheckedRecords = [];

    /// <summary>
    /// Sets the fields that the map names. The words in besides mean something elsewhere, unless a field has that name.
    /// </summary>
    public void Fill(object target, ContentNode text, ContentScope? scope, params ReadOnlySpan<string> besides)
    {
        var fields = AuthoredClass.Of(target.GetType());
        if (text is ContentText && fields.Rest is { } whole) AddToRest(target, whole, "", text);
        else if (text is ContentText line) FillFromLine(target, fields, line, scope);
        else if (text is ContentMap map)
        {
            foreach (var (key, value) in map.Entries)
            {
                if (fields.Find(key.Value) is { } field) Set(target, field, value, scope);
                else if (fields.Rest is { } rest) AddToRest(target, rest, key.Value, value);
                else if (!besides.Contains(key.Value)) faults.Add(key, UnknownField(target.GetType(), fields, key));
            }
        }
        // A list alone is the first field.
        else if (fields.Fields is [var first, ..]) Set(target, first, text, scope);
        else faults.Add(text, $"the fields of {target.GetType().Name} expected: a map of names and values");
    }

    /// <summary>Reports what must be there and was left out.</summary>
    public void Require(object target, ContentNode at, params ReadOnlySpan<ContentNode> given)
    {
        foreach (var field in AuthoredClass.Of(target.GetType()).Fields)
        {
            if (!field.CanBeNull || field.Info.GetValue(target) is not null) continue;
            bool isNamed = false, isLine = false;
            foreach (var text in given)
            {
                isNamed |= text is ContentMap map && map.Find(field.Name) is not null;
                isLine |= text is ContentText { IsNone: false };
            }
            if (!isNamed && field.Default is { } id)
                Set(target, field, new ContentText(at.File, at.Line, at.Column, id, quoted: false), null);
            // What was given is at fault itself.
            else if (field.IsRequired && !isNamed && !isLine)
                faults.Add(at, $"{target.GetType().Name} needs '{field.Name}' ({NameOf(field.Type)})");
        }
    }

    public void Set(object target, AuthoredField field, ContentNode text, ContentScope? scope)
    {
        if (text is ContentText { IsNone: true } && field.Type != typeof(string) && field.Type != typeof(TermRef))
        {
            if (field.IsRequired || !field.CanBeNull)
                faults.Add(text, $"'{field.Name}' needs a value ({NameOf(field.Type)})");
            else field.Info.SetValue(target, null);
        }
        else if (Read(field.Type, text, scope) is { } value)
        {
            if (field.Limit is { } limit && !limit.Allows(Convert.ToDouble(value, CultureInfo.InvariantCulture)))
                faults.Add(text, FormattableString.Invariant($"'{field.Name}' must be {limit}, not {text}"));
            field.Info.SetValue(target, value);
        }
    }

    /// <summary>The value, or nothing when it was at fault.</summary>
    public object? Read(Type type, ContentNode text, ContentScope? scope)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(TermRef)) return ReadTerm(text);
        if (ShortForms.TryGet(type, out var form))
        {
            var value = form.Read(text);
            if (value is null)
                faults.Add(text, text is ContentText ? $"'{text}' isn't {form.Expected}" : $"{form.Expected} expected");
            return value;
        }
        if (type.IsEnum) return ReadEnum(type, text);
        if (type.IsArray) return ReadArray(type.GetElementType()!, text, scope);
        if (FieldCopier.IsList(type)) return ReadList(type, type.GetGenericArguments()[0], text, scope);
        if (FieldCopier.IsMap(type)) return ReadMap(type, text, scope);
        if (text is ContentText name && ContentReferences.IsReference(type)) return references.Find(type, name, scope);
        return ReadRecord(type, text, scope);
    }

    object? ReadTerm(ContentNode text)
    {
        if (text is not ContentText term)
        {
            faults.Add(text, "the name of a text expected");
            return null;
        }
        if (term.IsNone) return default(TermRef);
        Terms.Enqueue(term);
        return new TermRef(term.Value);
    }

    object? ReadEnum(Type type, ContentNode text)
    {
        var isSet = type.IsDefined(typeof(FlagsAttribute), inherit: false);
        var name = text is ContentList list ? string.Join(',', list.Items) : text.ToString();
        if (Enum.TryParse(type, name, out var value) && (isSet || Enum.IsDefined(type, value))) return value;
        faults.Add(text, $"'{name}' isn't one of {type.Name}: {string.Join(", ", Enum.GetNames(type))}");
        return null;
    }

    object? ReadList(Type type, Type item, ContentNode text, ContentScope? scope)
    {
        if (!IsList(text, item, out var list)) return null;
        var items = (IList)Activator.CreateInstance(type, list.Items.Count)!;
        foreach (var entry in list.Items)
            if (Read(item, entry, scope) is { } value) items.Add(value);
        return items;
    }

    Array? ReadArray(Type item, ContentNode text, ContentScope? scope)
    {
        if (!IsList(text, item, out var list)) return null;
        var items = Array.CreateInstance(item, list.Items.Count);
        for (var i = 0; i < items.Length; i++)
            if (Read(item, list.Items[i], scope) is { } value) items.SetValue(value, i);
        return items;
    }

    bool IsList(ContentNode text, Type item, [NotNullWhen(true)] out ContentList? list)
    {
        list = text as ContentList;
        if (list is null) faults.Add(text, $"a list expected, as in \"[a, b]\" or lines with \"-\" ({NameOf(item)})");
        return list is not null;
    }

    IDictionary? ReadMap(Type type, ContentNode text, ContentScope? scope)
    {
        var (keyType, valueType) = (type.GetGenericArguments()[0], type.GetGenericArguments()[1]);
        if (text is not ContentMap map)
        {
            faults.Add(text, $"a map of {NameOf(keyType)} to {NameOf(valueType)} expected");
            return null;
        }
        var values = (IDictionary)Activator.CreateInstance(type)!;
        foreach (var (keyText, valueText) in map.Entries)
        {
            if (Read(keyType, keyText, scope) is not { } key || Read(valueType, valueText, scope) is not { } value) continue;
            if (values.Contains(key)) faults.Add(keyText, $"'{keyText}' stands here twice");
            else values[key] = value;
        }
        return values;
    }

    /// <summary>A nested record. Where several kinds fit, "kind" says which one; in one line it is the first word.</summary>
    object? ReadRecord(Type type, ContentNode text, ContentScope? scope)
    {
        var fields = text;
        if (AuthoredClass.Of(type).IsMixed)
        {
            var kind = text switch
            {
                ContentMap map => map.Find("kind") as ContentText,
                ContentText line when type.IsAbstract => line.Words().FirstOrDefault(),
                _ => null,
            };
            if (kind is null && type.IsAbstract)
            {
                var kinds = ContentKinds.Of(type).Keys.Order(StringComparer.Ordinal);
                faults.Add(text, $"which kind of {type.Name}? Say \"kind:\" with one of {string.Join(", ", kinds)}");
                return null;
            }
            if (kind is not null)
            {
                if (ContentKinds.Find(type, kind, faults) is not { } chosen) return null;
                type = chosen;
                if (text is ContentText line) fields = line.Part(kind.Value.Length, line.Value.Length - kind.Value.Length);
            }
        }
        if (!AuthoredClass.Of(type).CanBeMade)
        {
            faults.Add(text, $"a {NameOf(type)} can't be written in content");
            return null;
        }
        var record = Activator.CreateInstance(type, nonPublic: true)!;
        if (record is Asset asset)
        {
            asset.Name = $"{type.Name} in {text.File}({text.Line})";
            if (PreparesItself(type))
                faults.Add(text, $"a {type.Name} can't be written in place: give it an id of its own and name that here");
        }
        Fill(record, fields, scope, "kind");
        Require(record, text, fields);
        if (record is IChecked rules and not Asset) CheckedRecords.Enqueue((rules, text));
        return record;
    }

    void AddToRest(object target, AuthoredField rest, string name, ContentNode text)
    {
        if (text is ContentText line) ((IDictionary)rest.Info.GetValue(target)!)[name] = line.Value;
        else faults.Add(text, $"{target.GetType().Name} has no '{name}'; a text that begins with a bracket needs quotes");
    }

    /// <summary>"plank 4": the fields in their order.</summary>
    void FillFromLine(object target, AuthoredClass fields, ContentText line, ContentScope? scope)
    {
        var words = fields.Fields.Count == 1 && !line.IsNone ? [line] : line.Words();
        if (words.Length > fields.Fields.Count)
            faults.Add(line, $"'{line}' has {words.Length} parts, but {target.GetType().Name} has only {NamesOf(fields)}");
        else
            for (var i = 0; i < words.Length; i++) Set(target, fields.Fields[i], words[i], scope);
    }

    // Only assets with an id hear that they are loaded; an icon that doesn't is never painted.
    static bool PreparesItself(Type asset) =>
        asset.GetMethod(nameof(Asset.OnLoaded), BindingFlags.Instance | BindingFlags.NonPublic)!.DeclaringType != typeof(Asset);

    static string UnknownField(Type type, AuthoredClass fields, ContentText key)
    {
        var meant = Spelling.Suggest(key.Value, fields.Fields.Select(field => field.Name));
        return $"{type.Name} has no '{key}'{meant}; it has {NamesOf(fields)}";
    }

    static string NamesOf(AuthoredClass fields) =>
        fields.Fields.Count == 0 ? "no fields" : string.Join(", ", fields.Fields.Select(field => field.Name));

    static string NameOf(Type type)
    {
        if (type.IsArray) return $"list of {NameOf(type.GetElementType()!)}";
        if (!type.IsGenericType) return type.Name;
        var arguments = string.Join(" to ", type.GetGenericArguments().Select(NameOf));
        var kind = FieldCopier.IsList(type) ? "list" : FieldCopier.IsMap(type) ? "map" : type.Name.Split('`')[0];
        return $"{kind} of {arguments}";
    }
}
