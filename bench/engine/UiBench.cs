/*
 * Measures layout and drawing of a list of 200 rows, each with an icon and three labels, which
 * makes 1,000 elements. Fill builds the canvas once, and the benchmarks then change one thing
 * each, or nothing. They share the counter _turn, which makes each change differ from the one
 * before; setting the same value again might count as no change.
 */
using BenchmarkDotNet.Attributes;

namespace Wrackle.Bench;

/// <summary>
/// A panel of 1,000 elements in rows with icon, texts and bar. Wanted: a whole layout under 1 ms, an unchanged canvas without
/// layout and garbage.
/// </summary>
public class UiBench
{
    Headless _game = null!;
    Canvas _canvas = null!;
    VerticalLayout _list = null!;
    readonly List<Label> _labels = [];
    int _turn;

    [GlobalSetup]
    public void Fill()
    {
        _game = new();
        var events = new SceneObject("Events").Add<EventSystem>();
        events.Add<InputModule>();
        _canvas = new SceneObject("Canvas", transform: new RectTransform()).Add<Canvas>();
        _list = Ui.AddPart(_canvas.SceneObject, "List").SceneObject.Add<VerticalLayout>();
        _list.ExpandsWidth = true;
        _list.RectTransform.Size = new(600, 700);
        var look = new BoxStyle("row", new() { Fill = Color.White });
        for (var i = 0; i < 200; i++)
        {
            var row = Ui.AddPart(_list.SceneObject, "Row").SceneObject.Add<HorizontalLayout>();
            row.Spacing = 4;
            row.Add<Image>().Style = look;
            var icon = Ui.AddPart(row.SceneObject, "Icon");
            icon.SizeDelta = new(20, 20);
            icon.SceneObject.Add<Image>().Style = look;
            foreach (var text in new[] { "Dried fish", "128", "keeps for two weeks" })
            {
                var label = Ui.AddPart(row.SceneObject, "Text").SceneObject.Add<Label>();
                label.Text = text;
                _labels.Add(label);
            }
        }
        // The pointer rests on a row.
        Devices.Post(new MouseMoved(new(400, 300), default));
        // A first step and a first drawing happen here, so that their cost doesn't fall into a
        // measurement.
        _game.Step();
        _ = _canvas.Drawing;
    }

    [Benchmark]
    public void Whole_layout_anew()
    {
        // The spacing alternates between 1 and 0. Marking every label as well makes the layout
        // reach down to the texts.
        _list.Spacing = ++_turn % 2;
        foreach (var label in _labels) label.RectTransform.MarkLayout();
        Ui.UpdateLayout();
    }

    [Benchmark]
    public void One_text_changed()
    {
        // Label 301 is the middle text of row 100, counted from 0, since each row adds three. Its
        // text runs through 0 to 99.
        _labels[301].Text = (++_turn % 100).ToString();
        Ui.UpdateLayout();
    }

    [Benchmark]
    public int Draw_list_anew()
    {
        // The list shifts between 0 and 1, so the drawing from the last call no longer fits.
        _list.RectTransform.LocalPosition = new(++_turn % 2, 0, 0);
        return _canvas.Drawing.Count;
    }

    [Benchmark]
    public int Frame_without_changes()
    {
        // Nothing is touched before the step, so this is the price of a canvas at rest.
        _game.Step();
        return _canvas.Drawing.Count;
    }
}
