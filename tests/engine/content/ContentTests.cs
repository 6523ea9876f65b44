namespace Wrackle.Tests;

public sealed class ContentTests : IDisposable
{
    const string Town = """
        Goody plank: { weight: 2.5, name: Item_Plank }
        Tofu fish: { portions: 3 }

        Template house:
          tag: Building
          Hovel:
            built: plank
            eaten: fish
            places: 7
            cost: [plank 4, fish 1]
            wishes:
              - kind: NearWater
                distance: 8
              - HasRoof
            stock: { plank: 12 }
            opens: Summer
            paint: f4a261
            wear: [0 1, 10 0]
            entrance: /Front/Door
            berths: [/Front/Door 3]
          /Front:
            position: 0 0 2
            /Door:
              rotation: 0 90 0
              Flap: { inside: /, size: 1 2 }

        Template lodge:
          base: house
          Hovel: { places: 9 }
          at /Front/Door:
            active: false
            Flap: { size: 2 2 }
          /Sign:
            bill: Item_Plank 4
            size: 30 10
            at /Board: { position: 1 0 0 }

        Template second_house: house

        Scene shore:
          /Lodge: lodge
          /House:
            base: second_house
            position: 5 0 0
          /Keeper:
            Flap: { inside: /Lodge }
        """;

    readonly Headless _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_scene_written_in_content_runs()
    {
        Content.LoadText(Town);
        Scenes.Load("shore");
        _game.Step();

        var houses = Scenes.FindAll<Hovel>();
        Assert.Equal(["Lodge", "House"], houses.Select(house => house.Name));
        Assert.Equal([9, 7], houses.Select(house => house.Places));
        Assert.All(houses, house => Assert.Same(house.Entrance, house.Berths[0].At));
        Assert.NotSame(houses[0].Entrance, Assets.Get<Template>("house").Root.Get<Hovel>()!.Entrance);
        var keeper = Scenes.FindAll<Flap>().Single(door => door.Name == "Keeper");
        Assert.Same(houses[0], keeper.Inside);
        Assert.True(houses[1].Transform.Position.Near(new(5, 0, 0)));
    }

    [Fact]
    public void Authored_values_reach_every_kind_of_field()
    {
        Content.LoadText(Town);
        var house = Assets.Get<Template>("house").Root.Get<Hovel>()!;
        var plank = Assets.Get<Goody>("plank");

        Assert.Equal(2.5f, plank.Weight);
        Assert.Same(plank, house.Built);
        Assert.Equal(3, house.Eaten!.Portions);
        Assert.Equal([(plank, 4), (house.Eaten, 1)], house.Cost.Select(amount => (amount.Kind, amount.Count)));
        Assert.Equal(8, Assert.IsType<NearWater>(house.Wishes[0]).Distance);
        Assert.IsType<HasRoof>(house.Wishes[1]);
        Assert.Equal(12, house.Stock[plank]);
        Assert.Equal(Season.Summer, house.Opens);
        Assert.Equal("f4a261", house.Paint.ToHex());
        Assert.Equal(0.5f, house.Wear!.Evaluate(5));
        Assert.Same(house, house.Entrance!.Inside);
        Assert.True(house.Entrance.Transform.Forward.Near(new(1, 0, 0)));
    }

    [Fact]
    public void A_template_changes_and_extends_its_base()
    {
        Content.LoadText(Town);
        var lodge = Assets.Get<Template>("lodge").Root;
        var house = Assets.Get<Template>("house").Root;

        var door = lodge.Find("Front/Door")!.Get<Flap>()!;
        Assert.Same(lodge.Get<Hovel>(), door.Inside);
        Assert.Same(door, lodge.Get<Hovel>()!.Entrance);
        Assert.Equal((2f, false, "Building"), (door.Size.X, door.SceneObject.ActiveSelf, lodge.Tag));
        Assert.Equal((1f, true), (house.Find("Front/Door")!.Get<Flap>()!.Size.X, house.Find("Front/Door")!.ActiveSelf));
        Assert.Null(house.Find("Sign"));

        var sign = lodge.Find("Sign")!;
        Assert.Equal("Item_Plank", sign.Get<Bill>()!.Says.Term);
        Assert.Equal(30, Assert.IsType<Flat>(sign.Transform).Size.X);
        Assert.True(sign.Find("Board")!.Transform.LocalPosition.Near(new(1, 0, 0)));
        Assert.Equal(4, sign.Find("Board")!.Transform.LocalScale.X);
    }

    [Fact]
    public void What_an_element_has_made_heeds_all_that_is_said_of_it()
    {
        Content.LoadText("""
            Ink grey:
            Ink mustard:
            BoxStyle track:
            BoxStyle knob:
            Template row: { tag: Row, /Mark: }
            Template list: { scroll: 0, at /Content: { base: row, stretch: 26 84 0 0 } }
            """);
        var content = Assets.Get<Template>("list").Root.Find("Content")!;
        var place = (RectTransform)content.Transform;
        Assert.Equal((26, -84), (place.OffsetMin.X, place.OffsetMax.X));
        Assert.Equal(("Row", true), (content.Tag, content.Find("Mark").Exists()));
    }

    sealed class Bell : Asset
    {
        [Authored] Bell? _next;

        protected override void OnLoaded() => Recorder.Heard.Value.Add($"{Name} before {_next?.Name}");
        protected override void OnUnloaded() => Recorder.Heard.Value.Add($"{Name} gone");
    }

    [Fact]
    public void Assets_hear_when_all_is_loaded_and_when_it_goes()
    {
        using var content = new WrittenContent();
        content.Write("bells.yaml", "kind: Bell\nsmall: { next: large }\nlarge:");
        Content.Load();
        Assert.Equal("small before large large before ", Recorder.Take());
        content.Write("more/bells.yaml", "Bell third: { next: small }");
        Content.Load(content.PathOf("more"));
        Assert.Equal("third before small", Recorder.Take());
        Content.Load();
        Assert.StartsWith("small gone large gone third gone small before large", Recorder.Take());
    }

    [Fact]
    public void Every_load_brings_whole_trees_that_nobody_has_changed_yet()
    {
        using var content = new WrittenContent();
        content.Write("shore.yaml", """
            Goody plank:
            Template house: { Hovel: { built: plank }, Flap: { inside: shed } }
            Template shed: { Hovel: { built: plank }, Flap: { inside: house } }
            """);
        for (var load = 0; load < 2; load++)
        {
            Content.Load();
            var house = Assets.Get<Template>("house").Root;
            var shed = Assert.IsType<Hovel>(house.Get<Flap>()!.Inside);
            Assert.Same(Assets.Get<Goody>("plank"), shed.Built);
            Assert.Same(house.Get<Hovel>(), shed.Get<Flap>()!.Inside);
            Assert.Equal("", house.Tag);
            house.Tag = "Changed";
        }
    }

    [Fact]
    public void Saves_find_an_asset_by_the_same_guid_for_good()
    {
        Content.LoadText("Goody plank:\nTofu fish: { guid: 11111111-2222-3333-4444-555555555555 }");
        Assert.Equal("815c8998-c984-dbb4-1f84-d4072f66bdb1", Assets.Get<Goody>("plank").Guid.ToString());
        Assert.Equal("11111111-2222-3333-4444-555555555555", Assets.Get<Tofu>("fish").Guid.ToString());
    }

    [Theory]
    [InlineData("Template a: { Hovel: { bilt: x } }",
        "text(1,24): Hovel has no 'bilt' (did you mean 'built'?); it has places, built, eaten, cost")]
    [InlineData("Goody a: { weight: heavy }", "text(1,20): 'heavy' isn't a number")]
    [InlineData("Tofu a: { portions: 1.5 }", "text(1,21): '1.5' isn't a whole number")]
    [InlineData("Tofu a: { portions: -1 }", "text(1,21): 'portions' must be 0 to 99, not -1")]
    [InlineData("Template a: { Hovel: }", "text(1,15): Hovel needs 'built' (Goody)")]
    [InlineData("Template a: { Hovel: { built: plnk } }\nGoody plank:",
        "text(1,31): there is no Goody 'plnk' (did you mean 'plank'?)")]
    [InlineData("Template a: { Hovel: { eaten: b, built: b } }\nGoody b:",
        "text(1,31): 'b' is the Goody 'b', but a Tofu is needed")]
    [InlineData("Goody a:\nGoody a:", "text(2,1): 'Goody a' stands here twice")]
    [InlineData("Goody a: { guid: 11111111-1111-1111-1111-111111111111 }\nTofu b: { guid: 11111111-1111-1111-1111-111111111111 }",
        "text(2,1): 'Tofu b' has the GUID of 'a'")]
    [InlineData("Goodyy a:", "text(1,1): there is no Asset 'Goodyy' (did you mean 'Goody'")]
    [InlineData("Template a: { Hovell: }", "text(1,15): there is no Component 'Hovell' (did you mean 'Hovel'")]
    [InlineData("Template a: { positon: 1 2 3 }", "text(1,15): an object has no 'positon' (did you mean 'position'?)")]
    [InlineData("Template a: { position: 1 2 }", "text(1,25): '1 2' isn't three numbers")]
    [InlineData("Template a: { /B: , Flap: { inside: /C } }", "text(1,37): there is no '/C' in this tree; it has /B")]
    [InlineData("Template a: { /B: , Flap: { inside: /B } }", "text(1,37): '/B' has no IShelter")]
    [InlineData("Template a: { /B: }\nTemplate c: { base: a, at /D: { active: false } }",
        "text(2,24): 'c' has no '/D' to change; it has /B")]
    [InlineData("Template a: { /B: }\nTemplate c: { base: a, /B: }", "text(2,24): there is a '/B' already")]
    [InlineData("Template a: { /B: a }", "text(1,19): 'a' is made of itself")]
    [InlineData("BoxStyle track:\nBoxStyle knob:\nTemplate a: { scroll: 4, at /Content: { column: 6 } }",
        "text(3,41): 'Content' has a VerticalLayout already; to change it say \"VerticalLayout:\"")]
    [InlineData("Template a: { bill: , at /Board: { bill: } }",
        "text(1,36): 'Board' can't have a 'bill': it was made without a Flat")]
    [InlineData("Template b: {}\nTemplate a: { bill: { board: b } }",
        "text(2,30): an element is built before others are there: it can hold a Template, but no Hovel")]
    [InlineData("Template a: { Hovel: { opens: Winter } }", "text(1,31): 'Winter' isn't one of Season: Spring, Summer")]
    [InlineData("Template a: { Hovel: { wishes: [{ distance: 1 }] } }",
        "text(1,33): which kind of Wish? Say \"kind:\" with one of HasRoof, NearWater")]
    public void A_fault_says_where_it_is_and_what_would_be_right(string text, string message)
    {
        var faults = Assert.Throws<ContentException>(() => Content.LoadText(text)).Faults;
        Assert.Contains(faults, fault => fault.ToString().StartsWith(message, StringComparison.Ordinal));
        Assert.Empty(Assets.All<Asset>());
    }
}
