/*
 * Checks the records exchanged with the server against the wire format: the paths of requests, the
 * JSON they are written as, and how answers are decoded. Requests are found by reflection over the
 * assembly of EndpointAttribute, so a new one is covered without being listed here. Answers are
 * built from literal JSON and read through ResponseJson.
 */
using System.Text.RegularExpressions;

namespace Tolvix.Tests;

public class RecordTests
{
    [Fact]
    public void Every_name_in_a_path_is_a_field_of_its_request()
    {
        foreach (var request in typeof(EndpointAttribute).Assembly.GetTypes().Where(type => type.IsDefined(typeof(EndpointAttribute), false)))
        {
            foreach (Match name in Regex.Matches(EndpointAttribute.Of(request).Path, "{(.*?)}"))
            {
                // GetField finds public fields only and minds upper and lower case, so a
                // placeholder must be spelled exactly like its field.
                Assert.True(request.GetField(name.Groups[1].Value) is not null, $"{request.Name} lacks {name.Value}");
            }
        }
    }

    [Theory]
    [InlineData("""{"displayName":"Lan","metadata":null}""", typeof(UpdateUserMetadata))]
    [InlineData("""{"deviceId":null,"create":true,"referrer":null}""", typeof(LoginDeviceRequest))]
    [InlineData("""{"version":null,"platform":null,"productId":0,"location":"global"}""", typeof(CreateTransactionInternal))]
    [InlineData("""{"id":0,"quantity":0,"altId":0,"altQuantity":0,"time":0}""", typeof(GachaHistoryItem))]
    public void Requests_write_every_field_in_order_with_the_base_record_first(string json, Type type)
    {
        var record = Activator.CreateInstance(type)!;
        // The other records keep their defaults, which shows that nulls and zeros are written and
        // not left out.
        if (record is UpdateUserMetadata update) update.displayName = "Lan";
        Assert.Equal(json, WireJson.Write(record));
    }

    [Fact]
    public void An_answer_is_decoded_only_after_success()
    {
        // The unknown member "extra" is in each answer to show that it does no harm.
        static Response<T> Answer<T>(string data, string code = "api.success") =>
            new ResponseJson<T>(WireJson.Read<NetResponse>($$"""{"code":"{{code}}","data":{{data}},"time":1.5,"extra":1}""")!);

        Assert.True(Answer<bool>("true").Object);
        Assert.Equal(7, Answer<int>("7").Object);
        Assert.Equal("2024-01-01T00:00:00Z", Answer<UserMail>("""{"createTime":"2024-01-01T00:00:00Z"}""").Object!.createTime);
        // Here the data is a string that itself contains JSON, and it is decoded a second time.
        Assert.Equal(5, Answer<ApiItem>("""  "{\"id\":5}" """).Object!.id);
        // The code is compared with regard to case, so "API.success" is no success and the data is
        // left undecoded.
        Assert.Null(Answer<ApiItem>("""{"id":5}""", "API.success").Object);
        Assert.Null(Answer<ApiItem>("null").Object);

        var prefs = Answer<RemoteDataResponse>("""{"value":{"a":1,"b":"2024-01-01T00:00:00Z"}}""").Object!.value!;
        Assert.Equal(1L, prefs["a"]);
        // Text that looks like a date must stay text, or its exact form would be lost.
        Assert.IsType<string>(prefs["b"]);
    }
}
