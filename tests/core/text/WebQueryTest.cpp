#include "core/text/WebQuery.h"

using zav::WebQuery;

TEST(WebQuery, KeepsEveryValueAValue)
{
    WebQuery query("http://host/login.php");
    query.add("email", "a+b&c=d#e%20@x.cn").add("udid", "Mi 9/02:00").add("gold", 5).addIssued("session", "aZ%2B+/=& 忍#");
    EXPECT_EQ(query.text(),
              "http://host/login.php?email=a%2Bb%26c%3Dd%23e%2520@x.cn&udid=Mi%209/02:00&gold=5"
              "&session=aZ%2B+/=%26%20%E5%BF%8D%23");
    EXPECT_EQ(WebQuery("").add("a", "1").add("b", "").text(), "a=1&b=");
    EXPECT_EQ(WebQuery("").addAsForm("q", "a  b+&").text(), "q=a++b%2B%26");
}
